-- The numbers that all heroes share in a fight. Times are seconds, distances cells.
return {
    -- Who still stands on both sides after the longest time: the side wins that kept more of its health. From rage on, every
    -- blow counts twice.
    longest = 30, rage = 20,

    -- A plain attack gives mana, and losing all health would.
    fullMana = 100, manaOfAttack = 20, manaOfHealth = 60,

    leap = 0.9,             -- of rogues, behind the enemies
    slowness = 50,          -- percent by which who is slowed takes longer
    courageTime = 4,
    burns = 3,              -- times that somebody burns, once a second
    bounceRange = 4,        -- of a shot that springs on: rows and columns together
    woundedBelow = 80,      -- percent of health below which a hero is worth healing

    -- So many different heroes of a race or job help each other: a little, more and most.
    kin = { 2, 4, 6 },

    -- Health and attack in times of the job's: by quality, and for each star above the first.
    qualities = { 1, 1.1, 1.22, 1.36, 1.55 }, star = 1.8,
}
