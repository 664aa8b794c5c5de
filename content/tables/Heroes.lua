-- The heroes. This is the place to change one: its row, levels, skill and texts in the other tables, and what the server
-- lets it do, are made from it. Health, attack and times are those of its job (HeroKinds.lua) and quality (FightRules.lua).
--
-- Names and texts are in simplified Chinese, traditional Chinese and English. In a text, {name} is the number of that
-- name in the skill, or in FightRules.lua.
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
    {
        id = 10001, race = "human", job = "knight", quality = 1, name = { "罗文", "羅文", "Rowan" },
        skill = { damage = 120, stun = 1.5 },
        text = {
            "盾击：造成{damage}%攻击力的伤害并击晕{stun}秒。", "盾擊：造成{damage}%攻擊力的傷害並擊暈{stun}秒。",
            "Shield Bash: hits for {damage}% of attack and stuns for {stun} s.",
        },
    },
    {
        id = 10002, race = "elf", job = "knight", quality = 5, name = { "林登", "林登", "Linden" },
        skill = { damage = 240, help = "team", shield = 160 },
        text = {
            "翠林誓剑：造成{damage}%攻击力的伤害，全体友军获得{shield}%攻击力的护盾。", "翠林誓劍：造成{damage}%攻擊力的傷害，全體友軍獲得{shield}%攻擊力的護盾。",
            "Greenwood Oath: hits for {damage}% of attack and shields all friends with {shield}%.",
        },
    },
    {
        id = 10003, race = "orc", job = "knight", quality = 2, name = { "磐石", "磐石", "Boulder" },
        skill = { spread = "around", damage = 100, slow = 2 },
        text = {
            "山崩：对身边敌人造成{damage}%攻击力的伤害并减速{slow}秒。", "山崩：對身邊敵人造成{damage}%攻擊力的傷害並減速{slow}秒。",
            "Landslide: hits all enemies around for {damage}% of attack and slows them for {slow} s.",
        },
    },
    {
        id = 10004, race = "fox", job = "knight", quality = 1, name = { "赤栗", "赤栗", "Russet" },
        skill = { damage = 140, blind = 2 },
        text = {
            "虚晃一尾：造成{damage}%攻击力的伤害，目标{blind}秒内攻击落空。", "虛晃一尾：造成{damage}%攻擊力的傷害，目標{blind}秒內攻擊落空。",
            "Tail Feint: hits for {damage}% of attack; the enemy's attacks miss for {blind} s.",
        },
    },
    {
        id = 10005, race = "bone", job = "knight", quality = 4, name = { "巴罗", "巴羅", "Barrow" },
        skill = { spread = "around", damage = 210, freeze = 1.5 },
        text = {
            "墓穴寒气：对身边敌人造成{damage}%攻击力的伤害并冻结{freeze}秒。", "墓穴寒氣：對身邊敵人造成{damage}%攻擊力的傷害並凍結{freeze}秒。",
            "Grave Chill: hits all enemies around for {damage}% of attack and freezes them for {freeze} s.",
        },
    },
    {
        id = 10006, race = "dwarf", job = "knight", quality = 3, name = { "奥达", "奧達", "Odda" },
        skill = { spread = "around", radius = 2, taunt = 3, help = "self", shield = 650 },
        text = {
            "铁砧震击：{radius}格内敌人{taunt}秒内只攻击奥达，奥达获得{shield}%攻击力的护盾。", "鐵砧震擊：{radius}格內敵人{taunt}秒內只攻擊奧達，奧達獲得{shield}%攻擊力的護盾。",
            "Anvil Stamp: enemies within {radius} cells must attack Odda for {taunt} s, behind a shield of {shield}% of attack.",
        },
    },

    -- Mages hit many.
    {
        id = 10007, race = "human", job = "mage", quality = 2, name = { "梅尔", "梅爾", "Merle" },
        skill = { spread = "some", count = 3, damage = 150 },
        text = {
            "爆竹：对{count}名随机敌人造成{damage}%攻击力的伤害。", "爆竹：對{count}名隨機敵人造成{damage}%攻擊力的傷害。",
            "Firecracker: hits {count} random enemies for {damage}% of attack.",
        },
    },
    {
        id = 10008, race = "elf", job = "mage", quality = 4, name = { "希薇", "希薇", "Sylvie" },
        skill = { spread = "all", range = EVERYWHERE, damage = 90 },
        text = {
            "月落：对所有敌人造成{damage}%攻击力的伤害。", "月落：對所有敵人造成{damage}%攻擊力的傷害。",
            "Moonfall: hits all enemies for {damage}% of attack.",
        },
    },
    {
        id = 10009, race = "orc", job = "mage", quality = 1, name = { "沼雾", "沼霧", "Murk" },
        skill = { aim = "strongest", damage = 120, slow = 3 },
        text = {
            "泥沼惊雷：对攻击力最高的敌人造成{damage}%攻击力的伤害并减速{slow}秒。", "泥沼驚雷：對攻擊力最高的敵人造成{damage}%攻擊力的傷害並減速{slow}秒。",
            "Bog Lightning: hits the enemy with the most attack for {damage}% of attack and slows it for {slow} s.",
        },
    },
    {
        id = 10010, race = "fox", job = "mage", quality = 2, name = { "绯红", "緋紅", "Saffron" },
        skill = { spread = "bounce", count = 4, damage = 120, flight = 0.18 },
        text = {
            "狐火：在{count}名敌人间跳跃，各造成{damage}%攻击力的伤害。", "狐火：在{count}名敵人間跳躍，各造成{damage}%攻擊力的傷害。",
            "Foxfire: leaps through {count} enemies and hits each for {damage}% of attack.",
        },
    },
    {
        id = 10011, race = "bone", job = "mage", quality = 3, name = { "奥西恩", "奧西恩", "Ossian" },
        skill = { spread = "burst", damage = 90, freeze = 1.5, flight = 0.18 },
        text = {
            "白霜：对敌人及其身边造成{damage}%攻击力的伤害并冻结{freeze}秒。", "白霜：對敵人及其身邊造成{damage}%攻擊力的傷害並凍結{freeze}秒。",
            "Hoarfrost: hits an enemy and all next to it for {damage}% of attack and freezes them for {freeze} s.",
        },
    },
    {
        id = 10012, race = "dwarf", job = "mage", quality = 5, name = { "鲁娜", "魯娜", "Runa" },
        skill = { spread = "burst", radius = 2, damage = 140, stun = 1 },
        text = {
            "雷霆熔炉：对敌人及其{radius}格内造成{damage}%攻击力的伤害并击晕{stun}秒。", "雷霆熔爐：對敵人及其{radius}格內造成{damage}%攻擊力的傷害並擊暈{stun}秒。",
            "Thunder Forge: hits an enemy and all within {radius} cells for {damage}% of attack and stuns them for {stun} s.",
        },
    },

    -- Hunters choose their prey.
    {
        id = 10013, race = "human", job = "hunter", quality = 1, name = { "榛儿", "榛兒", "Hazel" },
        skill = { aim = "farthest", range = EVERYWHERE, damage = 380, flight = 0.11 },
        text = {
            "远射：对最远的敌人造成{damage}%攻击力的伤害。", "遠射：對最遠的敵人造成{damage}%攻擊力的傷害。",
            "Long Shot: hits the farthest enemy for {damage}% of attack.",
        },
    },
    {
        id = 10014, race = "elf", job = "hunter", quality = 4, name = { "雷恩", "雷恩", "Wren" },
        skill = { spread = "some", count = 5, damage = 90 },
        text = {
            "百羽：对{count}名随机敌人造成{damage}%攻击力的伤害。", "百羽：對{count}名隨機敵人造成{damage}%攻擊力的傷害。",
            "Hundred Feathers: hits {count} random enemies for {damage}% of attack.",
        },
    },
    {
        id = 10015, race = "orc", job = "hunter", quality = 3, name = { "歪牙", "歪牙", "Snag" },
        skill = { spread = "line", damage = 275, flight = 0.11 },
        text = {
            "野猪长矛：贯穿一条直线，造成{damage}%攻击力的伤害。", "野豬長矛：貫穿一條直線，造成{damage}%攻擊力的傷害。",
            "Boar Spear: pierces all enemies on a line for {damage}% of attack.",
        },
    },
    {
        id = 10016, race = "fox", job = "hunter", quality = 2, name = { "阿蕨", "阿蕨", "Bracken" },
        skill = { aim = "brightest", damage = 140, stun = 1.5, flight = 0.11 },
        text = {
            "捕兽夹：夹住法力最高的敌人，造成{damage}%攻击力的伤害并定身{stun}秒。", "捕獸夾：夾住法力最高的敵人，造成{damage}%攻擊力的傷害並定身{stun}秒。",
            "Snap Trap: hits the enemy with the most mana for {damage}% of attack and holds it for {stun} s.",
        },
    },
    {
        id = 10017, race = "bone", job = "hunter", quality = 2, name = { "奎尔", "奎爾", "Quill" },
        skill = { spread = "some", count = 3, burn = 40 },
        text = {
            "骨针雨：{count}名随机敌人中毒{burns}秒，每秒受{burn}%攻击力的伤害。", "骨針雨：{count}名隨機敵人中毒{burns}秒，每秒受{burn}%攻擊力的傷害。",
            "Bone Needles: poisons {count} random enemies for {burn}% of attack a second, {burns} s long.",
        },
    },
    {
        id = 10018, race = "dwarf", job = "hunter", quality = 1, name = { "弗林特", "弗林特", "Flint" },
        skill = { damage = 110, burn = 70, flight = 0.11 },
        text = {
            "火花弩箭：造成{damage}%攻击力的伤害，并燃烧{burns}秒，每秒{burn}%。", "火花弩箭：造成{damage}%攻擊力的傷害，並燃燒{burns}秒，每秒{burn}%。",
            "Spark Bolt: hits for {damage}% of attack, then burns for {burn}% of attack a second, {burns} s long.",
        },
    },

    -- Rogues begin behind the enemies.
    {
        id = 10019, race = "human", job = "rogue", quality = 2, name = { "科林", "科林", "Corin" },
        skill = { damage = 250, steal = 40 },
        text = {
            "顺手牵羊：造成{damage}%攻击力的伤害并偷取{steal}点法力。", "順手牽羊：造成{damage}%攻擊力的傷害並偷取{steal}點法力。",
            "Cutpurse: hits for {damage}% of attack and steals {steal} mana.",
        },
    },
    {
        id = 10020, race = "elf", job = "rogue", quality = 3, name = { "蓟草", "薊草", "Thistle" },
        skill = { spread = "around", damage = 115, burn = 45 },
        text = {
            "荆棘之舞：对身边敌人造成{damage}%攻击力的伤害，并流血{burns}秒，每秒{burn}%。", "荊棘之舞：對身邊敵人造成{damage}%攻擊力的傷害，並流血{burns}秒，每秒{burn}%。",
            "Thorn Dance: hits all enemies around for {damage}% of attack, then {burn}% a second, {burns} s long.",
        },
    },
    {
        id = 10021, race = "orc", job = "rogue", quality = 2, name = { "青苔", "青苔", "Moss" },
        skill = { damage = 110, blind = 2 },
        text = {
            "泥巴糊眼：造成{damage}%攻击力的伤害，目标{blind}秒内攻击落空。", "泥巴糊眼：造成{damage}%攻擊力的傷害，目標{blind}秒內攻擊落空。",
            "Mud in the Eye: hits for {damage}% of attack; the enemy's attacks miss for {blind} s.",
        },
    },
    {
        id = 10022, race = "fox", job = "rogue", quality = 1, name = { "艾菊", "艾菊", "Tansy" },
        skill = { aim = "weakest", damage = 190 },
        text = {
            "快爪：对身边生命最低的敌人造成{damage}%攻击力的伤害。", "快爪：對身邊生命最低的敵人造成{damage}%攻擊力的傷害。",
            "Quick Paws: hits the enemy nearby with the least health for {damage}% of attack.",
        },
    },
    {
        id = 10023, race = "bone", job = "rogue", quality = 4, name = { "莫提默", "莫提默", "Mortimer" },
        skill = { aim = "weakest", damage = 250, goesOn = true },
        text = {
            "最后一曲：造成{damage}%攻击力的伤害；若击杀目标，立刻再次施放。", "最後一曲：造成{damage}%攻擊力的傷害；若擊殺目標，立刻再次施放。",
            "Last Waltz: hits for {damage}% of attack; if that kills, the next one follows at once.",
        },
    },
    {
        id = 10024, race = "dwarf", job = "rogue", quality = 1, name = { "皮普", "皮普", "Pip" },
        skill = { spread = "around", damage = 160 },
        text = {
            "火药桶：对身边敌人造成{damage}%攻击力的伤害。", "火藥桶：對身邊敵人造成{damage}%攻擊力的傷害。",
            "Powder Keg: hits all enemies around for {damage}% of attack.",
        },
    },

    -- Priests keep the others alive.
    {
        id = 10025, race = "human", job = "priest", quality = 3, name = { "克拉拉", "克拉拉", "Clara" },
        skill = { help = "wounded", heal = 380 },
        text = {
            "日光：为受伤最重的友军恢复{heal}%攻击力的生命。", "日光：為受傷最重的友軍恢復{heal}%攻擊力的生命。",
            "Sunbeam: heals the most wounded friend for {heal}% of attack.",
        },
    },
    {
        id = 10026, race = "elf", job = "priest", quality = 2, name = { "柳儿", "柳兒", "Willow" },
        skill = { help = "wounded", count = 3, heal = 140 },
        text = {
            "落叶：为受伤最重的{count}名友军恢复{heal}%攻击力的生命。", "落葉：為受傷最重的{count}名友軍恢復{heal}%攻擊力的生命。",
            "Falling Leaves: heals the {count} most wounded friends for {heal}% of attack.",
        },
    },
    {
        id = 10027, race = "orc", job = "priest", quality = 1, name = { "老根", "老根", "Root" },
        skill = { help = "team", courage = 20 },
        text = {
            "老皮鼓：全体友军攻击力提高{courage}%，持续{courageTime}秒。", "老皮鼓：全體友軍攻擊力提高{courage}%，持續{courageTime}秒。",
            "Old Drum: all friends gain {courage}% more attack for {courageTime} s.",
        },
    },
    {
        id = 10028, race = "fox", job = "priest", quality = 5, name = { "杜松", "杜松", "Juniper" },
        skill = { help = "team", heal = 165 },
        text = {
            "千盏灯：为全体友军恢复{heal}%攻击力的生命。", "千盞燈：為全體友軍恢復{heal}%攻擊力的生命。",
            "Thousand Lanterns: heals all friends for {heal}% of attack.",
        },
    },
    {
        id = 10029, race = "bone", job = "priest", quality = 3, name = { "维斯珀", "維斯珀", "Vesper" },
        skill = { spread = "all", range = EVERYWHERE, damage = 60, steal = 8 },
        text = {
            "晚钟：对所有敌人造成{damage}%攻击力的伤害，并各吸取{steal}点法力。", "晚鐘：對所有敵人造成{damage}%攻擊力的傷害，並各吸取{steal}點法力。",
            "Evening Bell: hits all enemies for {damage}% of attack and takes {steal} mana from each.",
        },
    },
    {
        id = 10030, race = "dwarf", job = "priest", quality = 1, name = { "葛蕾塔", "葛蕾塔", "Greta" },
        skill = { help = "wounded", shield = 210 },
        text = {
            "一顿数落：骂醒受伤最重的友军，使其获得{shield}%攻击力的护盾。", "一頓數落：罵醒受傷最重的友軍，使其獲得{shield}%攻擊力的護盾。",
            "A Good Scolding: gives the most wounded friend a shield of {shield}% of attack.",
        },
    },

    -- Berserks break through.
    {
        id = 10031, race = "human", job = "berserk", quality = 3, name = { "比约恩", "比約恩", "Bjorn" },
        skill = { aim = "strongest", damage = 280, stun = 2 },
        text = {
            "熊抱：抱住身边攻击力最高的敌人，造成{damage}%攻击力的伤害并定身{stun}秒。", "熊抱：抱住身邊攻擊力最高的敵人，造成{damage}%攻擊力的傷害並定身{stun}秒。",
            "Bear Hug: hits the enemy nearby with the most attack for {damage}% of attack and holds it for {stun} s.",
        },
    },
    {
        id = 10032, race = "elf", job = "berserk", quality = 2, name = { "布莱尔", "布萊爾", "Briar" },
        skill = { spread = "around", damage = 100, burn = 20 },
        text = {
            "荆条横扫：对身边敌人造成{damage}%攻击力的伤害，并流血{burns}秒，每秒{burn}%。", "荊條橫掃：對身邊敵人造成{damage}%攻擊力的傷害，並流血{burns}秒，每秒{burn}%。",
            "Bramble Sweep: hits all enemies around for {damage}% of attack, then {burn}% a second, {burns} s long.",
        },
    },
    {
        id = 10033, race = "orc", job = "berserk", quality = 4, name = { "咚咚", "咚咚", "Thud" },
        skill = { spread = "around", radius = 2, damage = 90, stun = 0.5 },
        text = {
            "地动：对{radius}格内敌人造成{damage}%攻击力的伤害并击晕{stun}秒。", "地動：對{radius}格內敵人造成{damage}%攻擊力的傷害並擊暈{stun}秒。",
            "Earthquake: hits all enemies within {radius} cells for {damage}% of attack and stuns them for {stun} s.",
        },
    },
    {
        id = 10034, race = "fox", job = "berserk", quality = 3, name = { "赤铜", "赤銅", "Copper" },
        skill = { spread = "around", damage = 145, help = "self", courage = 40 },
        text = {
            "红旋风：对身边敌人造成{damage}%攻击力的伤害，自己攻击力提高{courage}%，持续{courageTime}秒。", "紅旋風：對身邊敵人造成{damage}%攻擊力的傷害，自己攻擊力提高{courage}%，持續{courageTime}秒。",
            "Red Whirl: hits all enemies around for {damage}% of attack, then has {courage}% more attack for {courageTime} s.",
        },
    },
    {
        id = 10035, race = "bone", job = "berserk", quality = 5, name = { "格里姆", "格里姆", "Grimm" },
        skill = { spread = "around", radius = 2, damage = 180, drain = 50 },
        text = {
            "收割：对{radius}格内敌人造成{damage}%攻击力的伤害，伤害的{drain}%恢复自己的生命。", "收割：對{radius}格內敵人造成{damage}%攻擊力的傷害，傷害的{drain}%恢復自己的生命。",
            "The Reaping: hits all enemies within {radius} cells for {damage}% of attack; {drain}% of it heals Grimm.",
        },
    },
    {
        id = 10036, race = "dwarf", job = "berserk", quality = 1, name = { "布拉姆", "布拉姆", "Bramm" },
        skill = { spread = "line", damage = 145 },
        text = {
            "滚桶：碾过一条直线，造成{damage}%攻击力的伤害。", "滾桶：輾過一條直線，造成{damage}%攻擊力的傷害。",
            "Barrel Roll: rolls over all enemies on a line for {damage}% of attack.",
        },
    },
}
