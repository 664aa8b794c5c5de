-- Why the server refuses something, by its codes. The text for the player is that of "error_" and the name here.
local texts = require "common.LanguageConf"

local names = {
    [171] = "WrongPassword",
    [209] = "KickedOut",
    [227] = "NoName",
    [228] = "LongName",
    [229] = "NotSaved",
    [230] = "UnknownPlayer",
    [231] = "NotAllowed",
    [232] = "TooManyNotes",
    [233] = "NewName",

    -- At the table where players gather.
    [241] = "NotHere",
    [242] = "InMatch",
    [243] = "TableFull",
    [244] = "InvitationOver",

    -- In a match.
    [160] = "NoMatch",
    [300] = "BadMessage",
    [301] = "NotNow",
    [302] = "NoGold",
    [303] = "BenchIsFull",
    [304] = "NoSuchCard",
    [305] = "NoSuchHero",
    [306] = "NoSuchCell",
    [307] = "NoSuchItem",
    [308] = "HeroCarriesAll",
    [309] = "HighestLevel",
    [310] = "NoSuchOffer",
    [311] = "BidTooLow",
    [312] = "NoSuchTable",
    [313] = "AlreadySeeking",
}

local rows = {}
for code, name in pairs(names) do
    rows[code] = { id = code, property = name }
    for language, text in pairs(texts["error_" .. name]) do rows[code][language] = text end
end

return rows
