-- The line that tells why a fight was lost, in simplified Chinese, traditional Chinese and English. The first that holds is
-- shown. {0} is a name or the only number, {1} the other one. What helps stands on a second line.
return {
    lost_equipment = {
        "有装备没穿上。\n给英雄穿上吧。", "有裝備沒穿上。\n給英雄穿上吧。",
        "Equipment lay unused.\nPut it on a hero.",
    },
    lost_bench = {
        "备战席上的{0}比{1}更强。\n把{0}拖到{1}身上，两人就换位。", "備戰席上的{0}比{1}更強。\n把{0}拖到{1}身上，兩人就換位。",
        "{0} on the bench is stronger than {1}.\nDrag one onto the other: they change places.",
    },
    lost_places_free = {
        "还有{0}个空位。\n买英雄上场吧。", "還有{0}個空位。\n買英雄上場吧。",
        "{0} places were free.\nBuy heroes.",
    },
    lost_place_free = {
        "还有{0}个空位。\n买个英雄上场吧。", "還有{0}個空位。\n買個英雄上場吧。",
        "One place was free.\nBuy a hero.",
    },
    lost_heroes = {
        "{0}多上阵{1}名英雄。\n训练升级，就能多上一名。", "{0}多上陣{1}名英雄。\n訓練升級，就能多上一名。",
        "{0} had {1} more on the board.\nTrain to field another.",
    },
    lost_stars = {
        "{0}的英雄星级更高。\n三张相同的卡合成一颗星。", "{0}的英雄星級更高。\n三張相同的卡合成一顆星。",
        "{0}'s heroes had more stars.\nThree equal cards make a star.",
    },
    lost_kinds = {
        "{0}的英雄互相助力。\n同种族或同职业上阵两名就会变强。", "{0}的英雄互相助力。\n同種族或同職業上陣兩名就會變強。",
        "{0}'s heroes helped each other.\nTwo of a race or job make each other stronger.",
    },
    lost_places = {
        "站位反了。\n骑士和狂战在前，远程在后。", "站位反了。\n騎士和狂戰在前，遠程在後。",
        "Some stood the wrong way round.\nKnights and berserks go in front, archers behind.",
    },
    lost_worth = {
        "{0}的英雄更强。\n等级越高，商店里的好卡越多。", "{0}的英雄更強。\n等級越高，商店裡的好卡越多。",
        "{0}'s heroes were stronger.\nA higher level brings better cards.",
    },
    lost_gold = {
        "你还留着{0}金币。\n生命不多时，该花就花。", "你還留著{0}金幣。\n生命不多時，該花就花。",
        "You still have {0} gold.\nWith little health left, spend it.",
    },
    lost_close = {
        "就差一点：对方只剩{0}名英雄。", "就差一點：對方只剩{0}名英雄。",
        "That was close: they had {0} left.",
    },
}
