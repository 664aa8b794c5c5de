-- The heroes. This is the place to change one: its row, levels, skill and texts in the other tables are made from it.
--
-- health, attack   with one star; each further star makes 1.8 times as much of it.
-- skill            cast when the mana is full, about every fourth second. "aim" is whom it seeks: the "nearest" enemy,
--                  "farthest", "rearmost", "weakest" and "strongest" by health, "brightest" by mana, or a "random" one.
--                  It reaches "range" cells and hits so many "targets", each for "power" percent of the attack.
--                  "magic" is how it looks.
-- Names are in simplified Chinese, traditional Chinese and English.
local EVERYWHERE = -1

return {
    {
        id = 10001, race = "human", job = "knight", quality = 1, health = 1020, attack = 39,
        name = { "罗文", "羅文", "Rowan" },
        skill = { name = { "盾击", "盾擊", "Shield Bash" }, magic = "steel", aim = "nearest", range = 1, targets = 1, power = 240 },
    },
    {
        id = 10002, race = "elf", job = "knight", quality = 5, health = 1960, attack = 73,
        name = { "林登", "林登", "Linden" },
        skill = { name = { "翠林誓剑", "翠林誓劍", "Greenwood Oath" }, magic = "nature", aim = "nearest", range = 1, targets = 1, power = 300 },
    },
    {
        id = 10003, race = "orc", job = "knight", quality = 2, health = 1120, attack = 41,
        name = { "磐石", "磐石", "Boulder" },
        skill = { name = { "山崩", "山崩", "Landslide" }, magic = "steel", aim = "nearest", range = 1, targets = 3, power = 150 },
    },
    {
        id = 10004, race = "fox", job = "knight", quality = 1, health = 1080, attack = 40,
        name = { "赤栗", "赤栗", "Russet" },
        skill = { name = { "虚晃一尾", "虛晃一尾", "Tail Feint" }, magic = "steel", aim = "weakest", range = 1, targets = 1, power = 230 },
    },
    {
        id = 10005, race = "bone", job = "knight", quality = 4, health = 1500, attack = 56,
        name = { "巴罗", "巴羅", "Barrow" },
        skill = { name = { "墓穴寒气", "墓穴寒氣", "Grave Chill" }, magic = "ice", aim = "nearest", range = 1, targets = 3, power = 170 },
    },
    {
        id = 10006, race = "dwarf", job = "knight", quality = 3, health = 1240, attack = 46,
        name = { "奥达", "奧達", "Odda" },
        skill = { name = { "铁砧震击", "鐵砧震擊", "Anvil Stamp" }, magic = "steel", aim = "nearest", range = 1, targets = 4, power = 150 },
    },

    {
        id = 10007, race = "human", job = "mage", quality = 2, health = 600, attack = 54,
        name = { "梅尔", "梅爾", "Merle" },
        skill = { name = { "爆竹", "爆竹", "Firecracker" }, magic = "fire", aim = "random", range = 3, targets = 3, power = 140 },
    },
    {
        id = 10008, race = "elf", job = "mage", quality = 4, health = 800, attack = 70,
        name = { "希薇", "希薇", "Sylvie" },
        skill = { name = { "月落", "月落", "Moonfall" }, magic = "arcane", aim = "nearest", range = EVERYWHERE, targets = 8, power = 90 },
    },
    {
        id = 10009, race = "orc", job = "mage", quality = 1, health = 620, attack = 54,
        name = { "沼雾", "沼霧", "Murk" },
        skill = { name = { "泥沼惊雷", "泥沼驚雷", "Bog Lightning" }, magic = "lightning", aim = "strongest", range = 3, targets = 1, power = 260 },
    },
    {
        id = 10010, race = "fox", job = "mage", quality = 2, health = 560, attack = 50,
        name = { "绯红", "緋紅", "Saffron" },
        skill = { name = { "狐火", "狐火", "Foxfire" }, magic = "fire", aim = "nearest", range = 3, targets = 3, power = 150 },
    },
    {
        id = 10011, race = "bone", job = "mage", quality = 3, health = 620, attack = 54,
        name = { "奥西恩", "奧西恩", "Ossian" },
        skill = { name = { "白霜", "白霜", "Hoarfrost" }, magic = "ice", aim = "nearest", range = 4, targets = 4, power = 130 },
    },
    {
        id = 10012, race = "dwarf", job = "mage", quality = 5, health = 940, attack = 82,
        name = { "鲁娜", "魯娜", "Runa" },
        skill = { name = { "雷霆熔炉", "雷霆熔爐", "Thunder Forge" }, magic = "lightning", aim = "nearest", range = EVERYWHERE, targets = 8, power = 100 },
    },

    {
        id = 10013, race = "human", job = "hunter", quality = 1, health = 520, attack = 43,
        name = { "榛儿", "榛兒", "Hazel" },
        skill = { name = { "远射", "遠射", "Long Shot" }, magic = "steel", aim = "farthest", range = EVERYWHERE, targets = 1, power = 250 },
    },
    {
        id = 10014, race = "elf", job = "hunter", quality = 4, health = 680, attack = 54,
        name = { "雷恩", "雷恩", "Wren" },
        skill = { name = { "百羽", "百羽", "Hundred Feathers" }, magic = "nature", aim = "nearest", range = 4, targets = 4, power = 150 },
    },
    {
        id = 10015, race = "orc", job = "hunter", quality = 3, health = 760, attack = 60,
        name = { "歪牙", "歪牙", "Snag" },
        skill = { name = { "野猪长矛", "野豬長矛", "Boar Spear" }, magic = "steel", aim = "strongest", range = 4, targets = 1, power = 300 },
    },
    {
        id = 10016, race = "fox", job = "hunter", quality = 2, health = 640, attack = 53,
        name = { "阿蕨", "阿蕨", "Bracken" },
        skill = { name = { "捕兽夹", "捕獸夾", "Snap Trap" }, magic = "steel", aim = "brightest", range = 4, targets = 1, power = 270 },
    },
    {
        id = 10017, race = "bone", job = "hunter", quality = 2, health = 540, attack = 44,
        name = { "奎尔", "奎爾", "Quill" },
        skill = { name = { "骨针雨", "骨針雨", "Bone Needles" }, magic = "shadow", aim = "random", range = 4, targets = 3, power = 140 },
    },
    {
        id = 10018, race = "dwarf", job = "hunter", quality = 1, health = 460, attack = 36,
        name = { "弗林特", "弗林特", "Flint" },
        skill = { name = { "火花弩箭", "火花弩箭", "Spark Bolt" }, magic = "fire", aim = "nearest", range = 4, targets = 2, power = 160 },
    },

    {
        id = 10019, race = "human", job = "rogue", quality = 2, health = 960, attack = 103,
        name = { "科林", "科林", "Corin" },
        skill = { name = { "顺手牵羊", "順手牽羊", "Cutpurse" }, magic = "steel", aim = "brightest", range = 1, targets = 1, power = 260 },
    },
    {
        id = 10020, race = "elf", job = "rogue", quality = 3, health = 880, attack = 95,
        name = { "蓟草", "薊草", "Thistle" },
        skill = { name = { "荆棘之舞", "荊棘之舞", "Thorn Dance" }, magic = "nature", aim = "nearest", range = 1, targets = 3, power = 170 },
    },
    {
        id = 10021, race = "orc", job = "rogue", quality = 2, health = 880, attack = 95,
        name = { "青苔", "青苔", "Moss" },
        skill = { name = { "泥巴糊眼", "泥巴糊眼", "Mud in the Eye" }, magic = "nature", aim = "nearest", range = 1, targets = 1, power = 270 },
    },
    {
        id = 10022, race = "fox", job = "rogue", quality = 1, health = 780, attack = 85,
        name = { "艾菊", "艾菊", "Tansy" },
        skill = { name = { "快爪", "快爪", "Quick Paws" }, magic = "steel", aim = "weakest", range = 1, targets = 1, power = 230 },
    },
    {
        id = 10023, race = "bone", job = "rogue", quality = 4, health = 1280, attack = 137,
        name = { "莫提默", "莫提默", "Mortimer" },
        skill = { name = { "最后一曲", "最後一曲", "Last Waltz" }, magic = "shadow", aim = "weakest", range = 1, targets = 1, power = 300 },
    },
    {
        id = 10024, race = "dwarf", job = "rogue", quality = 1, health = 720, attack = 77,
        name = { "皮普", "皮普", "Pip" },
        skill = { name = { "火药桶", "火藥桶", "Powder Keg" }, magic = "fire", aim = "nearest", range = 1, targets = 3, power = 140 },
    },

    {
        id = 10025, race = "human", job = "priest", quality = 3, health = 920, attack = 73,
        name = { "克拉拉", "克拉拉", "Clara" },
        skill = { name = { "日光", "日光", "Sunbeam" }, magic = "light", aim = "strongest", range = 3, targets = 1, power = 290 },
    },
    {
        id = 10026, race = "elf", job = "priest", quality = 2, health = 680, attack = 55,
        name = { "柳儿", "柳兒", "Willow" },
        skill = { name = { "落叶", "落葉", "Falling Leaves" }, magic = "nature", aim = "random", range = 3, targets = 3, power = 140 },
    },
    {
        id = 10027, race = "orc", job = "priest", quality = 1, health = 600, attack = 47,
        name = { "老根", "老根", "Root" },
        skill = { name = { "老皮鼓", "老皮鼓", "Old Drum" }, magic = "steel", aim = "nearest", range = 3, targets = 2, power = 150 },
    },
    {
        id = 10028, race = "fox", job = "priest", quality = 5, health = 1080, attack = 87,
        name = { "杜松", "杜松", "Juniper" },
        skill = { name = { "千盏灯", "千盞燈", "Thousand Lanterns" }, magic = "light", aim = "nearest", range = EVERYWHERE, targets = 8, power = 95 },
    },
    {
        id = 10029, race = "bone", job = "priest", quality = 3, health = 840, attack = 68,
        name = { "维斯珀", "維斯珀", "Vesper" },
        skill = { name = { "晚钟", "晚鐘", "Evening Bell" }, magic = "shadow", aim = "weakest", range = EVERYWHERE, targets = 1, power = 260 },
    },
    {
        id = 10030, race = "dwarf", job = "priest", quality = 1, health = 680, attack = 54,
        name = { "葛蕾塔", "葛蕾塔", "Greta" },
        skill = { name = { "一顿数落", "一頓數落", "A Good Scolding" }, magic = "light", aim = "brightest", range = 3, targets = 1, power = 230 },
    },

    {
        id = 10031, race = "human", job = "berserk", quality = 3, health = 1240, attack = 65,
        name = { "比约恩", "比約恩", "Bjorn" },
        skill = { name = { "熊抱", "熊抱", "Bear Hug" }, magic = "steel", aim = "strongest", range = 1, targets = 1, power = 300 },
    },
    {
        id = 10032, race = "elf", job = "berserk", quality = 2, health = 960, attack = 51,
        name = { "布莱尔", "布萊爾", "Briar" },
        skill = { name = { "荆条横扫", "荊條橫掃", "Bramble Sweep" }, magic = "nature", aim = "nearest", range = 1, targets = 3, power = 150 },
    },
    {
        id = 10033, race = "orc", job = "berserk", quality = 4, health = 1140, attack = 60,
        name = { "咚咚", "咚咚", "Thud" },
        skill = { name = { "地动", "地動", "Earthquake" }, magic = "steel", aim = "nearest", range = 2, targets = 5, power = 150 },
    },
    {
        id = 10034, race = "fox", job = "berserk", quality = 3, health = 1040, attack = 54,
        name = { "赤铜", "赤銅", "Copper" },
        skill = { name = { "红旋风", "紅旋風", "Red Whirl" }, magic = "fire", aim = "nearest", range = 1, targets = 3, power = 170 },
    },
    {
        id = 10035, race = "bone", job = "berserk", quality = 5, health = 1320, attack = 68,
        name = { "格里姆", "格里姆", "Grimm" },
        skill = { name = { "收割", "收割", "The Reaping" }, magic = "shadow", aim = "nearest", range = 2, targets = 4, power = 180 },
    },
    {
        id = 10036, race = "dwarf", job = "berserk", quality = 1, health = 840, attack = 44,
        name = { "布拉姆", "布拉姆", "Bramm" },
        skill = { name = { "滚桶", "滾桶", "Barrel Roll" }, magic = "steel", aim = "nearest", range = 1, targets = 2, power = 160 },
    },
}
