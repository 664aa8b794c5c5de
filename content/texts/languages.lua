-- The languages of the game, each with all its texts in the file of its prefix. To add one:
--
--   1. Copy en.lua to the new prefix, as fr.lua, and translate what stands in quotes.
--   2. Add a line below, with the next number.
--
-- That is all: the update, the login and the settings offer it after the next build. English stands in for texts that it still
-- lacks; the build names them, and ./test wants them all.
--
-- What stands in braces isn't translated. The game puts something in for {0} and {1}. {cards} is a number of the rules, from
-- numbers.lua or from the hero's skill. {cards in words} writes it with the "words" of the language, {Cards in words} with a capital.
return {
    { number = 1, prefix = "cn", name = "简体中文" },
    { number = 2, prefix = "tw", name = "繁體中文" },
    -- Nobody can choose it: without a name.
    { number = 3, prefix = "hk", texts = "tw" },
    -- The icon stands before the name in the settings; otherwise its first letter does.
    { number = 4, prefix = "en", name = "English", icon = "A" },
}
