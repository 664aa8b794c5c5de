-- What is said in the guided first match, and the hints of the first real one, in simplified Chinese, traditional Chinese and
-- English. "_how" is the plain form for whoever hesitates.
return {
    guide_hello = { "嘿，看这儿！我是罗文。\n我来打，你来想，成交？", "嘿，看這兒！我是羅文。\n我來打，你來想，成交？", "Psst, down here! I'm Rowan.\nI fight, you think. Deal?" },
    guide_drag = { "蹲在架子上可赢不了。\n把我拖到发亮的格子上吧！", "蹲在架子上可贏不了。\n把我拖到發亮的格子上吧！", "Nobody ever won from a tray.\nWould you carry me up there?" },
    guide_drag_how = { "按住我，拖到发亮的格子，\n再松手。", "按住我，拖到發亮的格子，\n再鬆手。", "Press on me and hold,\nmove me to the glow, let go." },
    guide_meet = {
        "风景不错……咦，林登来了。\n开打后我自己来，你喊加油！", "風景不錯……咦，林登來了。\n開打後我自己來，你喊加油！",
        "Lovely view! Oh, here's Linden.\nI fight on my own. You may cheer!",
    },
    guide_won = { "赢了！谁输谁掉生命。\n不信你问 Tobias。", "贏了！誰輸誰掉生命。\n不信你問 Tobias。", "Won! Losing a fight costs health.\nJust ask Tobias." },
    guide_sword = { "林登走得急，把剑落下了。\n点一下，就归你。", "林登走得急，把劍忘在這兒了。\n點一下，就歸你。", "Linden left a sword behind.\nClick it, and it's yours." },
    guide_equip = { "剑不能老躺着，拖给我吧。\n剑柄朝我，谢谢。", "劍不能老躺著，拖給我吧。\n劍柄朝我，謝謝。", "A sword needs a hand. Drag it to me.\nHandle first, please." },
    guide_equip_how = { "按住剑，拖到我身上，\n再松手。", "按住劍，拖到我身上，\n再鬆手。", "Press on the sword and hold,\nmove it onto me, let go." },
    guide_card = { "瞧这张卡：又一个我！\n点一下，请他过来。", "瞧這張卡：又一個我！\n點一下，請他過來。", "Look at that card: another me!\nClick it and ask him over." },
    guide_second = { "让他站到我旁边吧。\n这回没有小手帮忙哦。", "讓他站到我旁邊吧。\n這回沒有小手幫忙喔。", "Put him next to me.\nNo helping hand this time!" },
    guide_second_how = { "按住他，拖到发亮的格子，\n再松手。", "按住他，拖到發亮的格子，\n再鬆手。", "Press on him and hold,\nmove him to the glow, let go." },
    guide_third = { "还有一张！\n三个我凑齐，会怎么样呢？", "還有一張！\n三個我湊齊，會怎麼樣呢？", "One more card! What happens\nwhen there are three of me?" },
    guide_star = { "三个我，合成一个更强的我。\n哈哈，好痒！", "三個我，合成一個更強的我。\n哈哈，好癢！", "Three of me make a stronger one.\nHaha, that tickles!" },
    guide_kinds = {
        "骑士帮骑士，精灵帮精灵。\n今天嘛，一个骑士就够了！", "騎士幫騎士，精靈幫精靈。\n今天嘛，一個騎士就夠了！",
        "Knights help knights, elves help elves.\nToday, one knight will do!",
    },
    guide_end = { "又赢了！Tobias 不服气，\n要带六个朋友来。", "又贏了！Tobias 不服氣，\n要帶六個朋友來。", "Won again! Tobias wants revenge\nand brings six friends." },
    guide_gold = {
        "别怕：每回合都有金币，\n拿来请英雄。我只要一枚！", "別怕：每回合都有金幣，\n拿來請英雄。我只要一枚！",
        "Each round brings you gold:\nbuy heroes! I cost just one coin.",
    },
    guide_wrong = { "差一点！是发亮的那一格。", "差一點！是發亮的那一格。", "Nearly! The square that glows." },
    guide_self = { "我先做一遍，你看着。\n下次换你！", "我先做一遍，你看著。\n下次換你！", "I'll show you, just watch.\nNext time it's your turn!" },

    guide_title = { "第一局", "第一局", "First match" },
    guide_skip = { "跳过", "跳過", "Skip" },
    guide_skip_question = { "要走了吗？以后可以在“帮助”里找我。", "要走了嗎？以後可以在「幫助」裡找我。", "Leaving? You'll find me again under Help." },
    guide_stay = { "再玩一会儿", "再玩一會兒", "Stay" },
    guide_leave = { "返回大厅", "返回大廳", "To the hall" },
    guide_next = { "迎战 Tobias", "迎戰 Tobias", "Face Tobias" },
    guide_again = { "和罗文再练一局", "和羅文再練一局", "Practise with Rowan" },

    first_buy = { "硬币上的数字就是价钱。\n先请三个英雄上场！", "硬幣上的數字就是價錢。\n先請三個英雄上場！", "The coin tells the price.\nThree heroes can fight: buy three!" },
    first_train = { "想多带一个英雄？\n训练升级，就多一个位置。", "想多帶一個英雄？\n訓練升級，就多一個位置。", "One more friend in the fight?\nTrain: each level adds a place." },
    first_bid = { "选一位英雄，悄悄出价。\n价高者得，只有他付钱。", "選一位英雄，悄悄出價。\n價高者得，只有他付錢。", "Choose a hero and bid in secret.\nOnly the highest bid is paid." },
    first_full = { "备战席已满。\n把英雄拖到商店就能卖掉。", "備戰席已滿。\n把英雄拖到商店就能賣掉。", "The bench is full.\nSell a hero: drag it to the store." },
}
