-- The heroes. This is the place to change one: its row, levels and skill in the other tables, and what the server
-- lets it do, are made from it. Health, attack and times are those of its job (HeroKinds.lua) and quality (FightRules.lua).
--
-- Its name and what its skill does are told in content/texts, as hero_10001 and hero_skill_10001.
--
-- A skill. Times are seconds, distances cells (aslant counts as one):
--   aim      whom it seeks: the "nearest" enemy, "farthest", "weakest" (least health), "strongest" (most attack) or "brightest"
--            (most mana), in the reach of the plain attack or within "range"
--   spread   who is hit: "one", all "around" the hero or in a "burst" around the one aimed at (within "radius"), all on the
--            "line", "count" by "bounce" from one to the next, "some" by chance, or "all"
--   damage   percent of the attack; "burn" each second for a while; "drain" percent of the damage heals the hero; "steal" mana
--   freeze, stun, slow, taunt, blind   for so long
--   help     whom it helps: "self", "wounded" ("count" of them) or the "team", with "heal" and "shield" in
--            percent of the attack, or "courage": percent more attack for a while
--   flight   of its shot, for each cell
local EVERYWHERE = 8

return {
    -- Knights hold the enemies up.
    {   -- Rowan
        id = 10001, race = "human", job = "knight", quality = 1,
        skill = { damage = 120, stun = 1.5 },
    },
    {   -- Linden
        id = 10002, race = "elf", job = "knight", quality = 5,
        skill = { damage = 240, help = "team", shield = 160 },
    },
    {   -- Boulder
        id = 10003, race = "orc", job = "knight", quality = 2,
        skill = { spread = "around", damage = 100, slow = 2 },
    },
    {   -- Russet
        id = 10004, race = "fox", job = "knight", quality = 1,
        skill = { damage = 140, blind = 2 },
    },
    {   -- Barrow
        id = 10005, race = "bone", job = "knight", quality = 4,
        skill = { spread = "around", damage = 210, freeze = 1.5 },
    },
    {   -- Odda
        id = 10006, race = "dwarf", job = "knight", quality = 3,
        skill = { spread = "around", radius = 2, taunt = 3, help = "self", shield = 650 },
    },

    -- Mages hit many.
    {   -- Merle
        id = 10007, race = "human", job = "mage", quality = 2,
        skill = { spread = "some", count = 3, damage = 150 },
    },
    {   -- Sylvie
        id = 10008, race = "elf", job = "mage", quality = 4,
        skill = { spread = "all", range = EVERYWHERE, damage = 90 },
    },
    {   -- Murk
        id = 10009, race = "orc", job = "mage", quality = 1,
        skill = { aim = "strongest", damage = 120, slow = 3 },
    },
    {   -- Saffron
        id = 10010, race = "fox", job = "mage", quality = 2,
        skill = { spread = "bounce", count = 4, damage = 120, flight = 0.18 },
    },
    {   -- Ossian
        id = 10011, race = "bone", job = "mage", quality = 3,
        skill = { spread = "burst", damage = 90, freeze = 1.5, flight = 0.18 },
    },
    {   -- Runa
        id = 10012, race = "dwarf", job = "mage", quality = 5,
        skill = { spread = "burst", radius = 2, damage = 140, stun = 1 },
    },

    -- Hunters choose their prey.
    {   -- Hazel
        id = 10013, race = "human", job = "hunter", quality = 1,
        skill = { aim = "farthest", range = EVERYWHERE, damage = 380, flight = 0.11 },
    },
    {   -- Wren
        id = 10014, race = "elf", job = "hunter", quality = 4,
        skill = { spread = "some", count = 5, damage = 90 },
    },
    {   -- Snag
        id = 10015, race = "orc", job = "hunter", quality = 3,
        skill = { spread = "line", damage = 275, flight = 0.11 },
    },
    {   -- Bracken
        id = 10016, race = "fox", job = "hunter", quality = 2,
        skill = { aim = "brightest", damage = 140, stun = 1.5, flight = 0.11 },
    },
    {   -- Quill
        id = 10017, race = "bone", job = "hunter", quality = 2,
        skill = { spread = "some", count = 3, burn = 40 },
    },
    {   -- Flint
        id = 10018, race = "dwarf", job = "hunter", quality = 1,
        skill = { damage = 110, burn = 70, flight = 0.11 },
    },

    -- Rogues begin behind the enemies.
    {   -- Corin
        id = 10019, race = "human", job = "rogue", quality = 2,
        skill = { damage = 250, steal = 40 },
    },
    {   -- Thistle
        id = 10020, race = "elf", job = "rogue", quality = 3,
        skill = { spread = "around", damage = 115, burn = 45 },
    },
    {   -- Moss
        id = 10021, race = "orc", job = "rogue", quality = 2,
        skill = { damage = 110, blind = 2 },
    },
    {   -- Tansy
        id = 10022, race = "fox", job = "rogue", quality = 1,
        skill = { aim = "weakest", damage = 190 },
    },
    {   -- Mortimer
        id = 10023, race = "bone", job = "rogue", quality = 4,
        skill = { aim = "weakest", damage = 250, goesOn = true },
    },
    {   -- Pip
        id = 10024, race = "dwarf", job = "rogue", quality = 1,
        skill = { spread = "around", damage = 160 },
    },

    -- Priests keep the others alive.
    {   -- Clara
        id = 10025, race = "human", job = "priest", quality = 3,
        skill = { help = "wounded", heal = 380 },
    },
    {   -- Willow
        id = 10026, race = "elf", job = "priest", quality = 2,
        skill = { help = "wounded", count = 3, heal = 140 },
    },
    {   -- Root
        id = 10027, race = "orc", job = "priest", quality = 1,
        skill = { help = "team", courage = 20 },
    },
    {   -- Juniper
        id = 10028, race = "fox", job = "priest", quality = 5,
        skill = { help = "team", heal = 165 },
    },
    {   -- Vesper
        id = 10029, race = "bone", job = "priest", quality = 3,
        skill = { spread = "all", range = EVERYWHERE, damage = 60, steal = 8 },
    },
    {   -- Greta
        id = 10030, race = "dwarf", job = "priest", quality = 1,
        skill = { help = "wounded", shield = 210 },
    },

    -- Berserks break through.
    {   -- Bjorn
        id = 10031, race = "human", job = "berserk", quality = 3,
        skill = { aim = "strongest", damage = 280, stun = 2 },
    },
    {   -- Briar
        id = 10032, race = "elf", job = "berserk", quality = 2,
        skill = { spread = "around", damage = 100, burn = 20 },
    },
    {   -- Thud
        id = 10033, race = "orc", job = "berserk", quality = 4,
        skill = { spread = "around", radius = 2, damage = 90, stun = 0.5 },
    },
    {   -- Copper
        id = 10034, race = "fox", job = "berserk", quality = 3,
        skill = { spread = "around", damage = 145, help = "self", courage = 40 },
    },
    {   -- Grimm
        id = 10035, race = "bone", job = "berserk", quality = 5,
        skill = { spread = "around", radius = 2, damage = 180, drain = 50 },
    },
    {   -- Bramm
        id = 10036, race = "dwarf", job = "berserk", quality = 1,
        skill = { spread = "line", damage = 145 },
    },
}
