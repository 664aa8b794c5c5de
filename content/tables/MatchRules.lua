-- The numbers of a match, as tuned by simulated matches (./bench matches plays a thousand). Lists begin with round, level or quality 1.
return {
    players = 8, health = 100, startGold = 6, startLevel = 3, mostLevel = 9, bench = 8,

    -- Seconds. "load" is the longest that the others wait for somebody's client, "entry" how long they see that all are there;
    -- "firstBid" is for the first bid of a match that is somebody's first.
    seconds = {
        seek = 3, load = 60, entry = 2, ready = 1,
        opening = 5, firstPrepare = 40, prepare = 30, meet = 3, fallToAttack = 0.6, attackToEnd = 2.6, roundEnd = 2,
        bidReady = 1, firstBid = 30, bid = 14, bidResult = 3, bidLock = 1, bidEnd = 1,
    },

    -- Gold at the start of each round from the second; the last number goes on.
    income = { 0, 4, 5, 6 },
    win = 1,                                    -- for the last round won
    run = { 0, 1, 1, 2, 3 },                    -- for so many rounds won, or lost, in a row; the last goes on
    interest = { each = 10, most = 5 },

    -- The store.
    cards = 5, refresh = 2,
    copies = { 24, 20, 16, 12, 9 },             -- of each hero in the common pool, by quality; a card costs its quality
    odds = {                                    -- percent by quality, for each level
        [3] = { 70, 28, 2, 0, 0 }, [4] = { 55, 33, 12, 0, 0 }, [5] = { 42, 35, 20, 3, 0 }, [6] = { 30, 35, 27, 8, 0 },
        [7] = { 22, 30, 32, 14, 2 }, [8] = { 17, 25, 32, 20, 6 }, [9] = { 12, 20, 28, 28, 12 },
    },

    -- Experience: each round from the second, and by training.
    roundExperience = 2, train = { gold = 4, experience = 4 },
    toNextLevel = { [3] = 4, [4] = 8, [5] = 14, [6] = 22, [7] = 32, [8] = 44 },

    -- Bid rounds come before these rounds: six heroes with two stars, in turns of the two qualities, from three times their price.
    bids = { [4] = { 1, 2 }, [8] = { 2, 3 }, [12] = { 3, 4 }, [16] = { 4, 5 } },
    bidHeroes = 6, bidStar = 2, bidLeast = 3,

    -- After these rounds everyone finds a piece of equipment; the quality, and one better for the half with less health.
    drops = { [2] = 1, [5] = 1, [8] = 2, [11] = 2, [14] = 3, [17] = 3, [20] = 4 },
    equipmentEach = 2,

    -- A lost fight costs the number of the round and 1 for each enemy hero left.
    hurtEachHero = 1,

    -- Gold that each computer player gets less a round, so that everybody finds his equals; the last number goes on. With several
    -- people at a table the last ones are left out. The first match is at table 1.
    tables = { { 0, 4, 2, 1, 4, 3, 4 }, { 1, 2, 0, 3, 1, 2, 0 }, { 0, 1, 0, 1, 0, 1, 0 }, { 0 } },

    -- reserve: gold kept back. spendFrom: the round from which nothing is. lead: levels ahead of the usual. kinship: what each hero of
    -- the same race or job adds to a hero's worth. daring: highest bid in times of the least. chases: buys every copy of what it has.
    -- formation: how it places its heroes.
    tempers = {
        saver = { reserve = 30, spendFrom = 15, lead = 0.5, kinship = 0.1, daring = 1.2, chases = false, formation = "corner" },
        rusher = { reserve = 10, spendFrom = 12, lead = 1.2, kinship = 0.2, daring = 1.8, chases = false, formation = "apart" },
        collector = { reserve = 20, spendFrom = 14, lead = 0.7, kinship = 0.2, daring = 1.4, chases = true, formation = "back" },
    },
    -- Rows (4 is the first, 7 the last) for heroes that reach one cell, for the others, and columns from 0; the first places first.
    formations = {
        corner = { near = { 6, 5 }, far = { 7, 6 }, columns = { 0, 1, 2, 3, 4, 5, 6, 7 } },
        apart = { near = { 4, 5 }, far = { 7, 6 }, columns = { 0, 7, 2, 5, 3, 4, 1, 6 } },
        back = { near = { 6, 5 }, far = { 7, 6 }, columns = { 3, 4, 2, 5, 1, 6, 0, 7 } },
        front = { near = { 4, 5 }, far = { 6, 7 }, columns = { 3, 4, 2, 5, 1, 6, 0, 7 } },
    },
    -- For heroes that a player forgot on the bench.
    forgotten = "front",
    worthOfQuality = { 1, 1.05, 1.2, 1.4, 1.85 },
    -- They show the head of a hero. Who has no temper has another one each match.
    computers = {
        { name = "Tobias", icon = 10013, temper = "saver" }, { name = "松果", icon = 10010, temper = "collector" },
        { name = "Kestrel", icon = 10014, temper = "rusher" }, { name = "阿茶", icon = 10036, temper = "saver" },
        { name = "Oskar", icon = 10021, temper = "rusher" }, { name = "小满", icon = 10026, temper = "collector" },
        { name = "Ida", icon = 10008 },
    },

    -- Rank experience by place.
    rankExperience = { 40, 24, 14, 6, 0, -6, -12, -18 },
}
