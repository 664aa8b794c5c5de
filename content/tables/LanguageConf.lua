-- All texts by their ids: simplified Chinese, traditional Chinese of Taiwan and of Hong Kong, English.
local function text(CN, TW, EN)
    return { CN = CN, TW = TW, HK = TW, EN = EN }
end

local texts = {
    tishi = text("提示", "提示", "Note"),
    comfirm = text("确定", "確定", "OK"),
    quxiao = text("取消", "取消", "Cancel"),
    setUp5 = text("退出游戏", "退出遊戲", "Leave the game"),
    setUp24 = text("退出", "退出", "Leave"),
    offlineTime = text("离开时间过长，请重新进入游戏。", "離開時間過長，請重新進入遊戲。", "You were away for long. Please enter the game again."),

    -- Of several panels.
    notice = text("公告", "公告", "Notice"),
    help = text("帮助", "幫助", "Help"),
    unknown_error = text("服务器拒绝了请求（{0}）。", "伺服器拒絕了請求（{0}）。", "The server refused this ({0})."),
    connecting = text("正在连接…", "正在連線…", "Connecting…"),

    -- The login screen.
    login_motto = text("八人一桌，小小英雄", "八人一桌，小小英雄", "Eight players, one table, little heroes"),
    login_welcome = text("欢迎回来", "歡迎回來", "Welcome"),
    login_account = text("账号", "帳號", "Account"),
    login_password = text("密码", "密碼", "Password"),
    login_server = text("服务器", "伺服器", "Server"),
    login_latency = text("{0} 毫秒", "{0} 毫秒", "{0} ms"),
    login_stay = text("记住我", "記住我", "Remember me"),
    login_new = text("注册账号", "註冊帳號", "New account"),
    login_new_help = text("取一个新名字和密码，点击开始即可。", "取一個新名字和密碼，點擊開始即可。", "Enter a new name and password to begin."),
    login_start = text("开始游戏", "開始遊戲", "Start"),
    login_no_name = text("请输入账号", "請輸入帳號", "Please enter your account"),
    login_servers = text("选择服务器", "選擇伺服器", "Servers"),
    login_last_server = text("上次登录", "上次登入", "Last time"),
    server_maple = text("枫木桌", "楓木桌", "Maple Table"),
    server_quiet = text("流畅", "流暢", "quiet"),

    -- The hall.
    hall_heroes = text("英雄图鉴", "英雄圖鑑", "Heroes"),
    hall_rank = text("排行榜", "排行榜", "Ranking"),
    hall_matches = text("最近对局", "最近對局", "Last matches"),
    hall_news = text("公告", "公告", "News"),
    hall_play = text("开始对战", "開始對戰", "Play"),
    hall_soon = text("“{0}”还在筹备中，敬请期待！", "「{0}」還在籌備中，敬請期待！", "Coming soon: {0}"),
    hall_people = text("也在这里", "也在這裡", "Also here"),
    hall_nobody = text("现在没有其他玩家。", "現在沒有其他玩家。", "Nobody else is here just now."),
    hall_regulars = text("七位常客很乐意陪你下一局。", "七位常客很樂意陪你下一局。", "The seven regulars are glad to play with you."),
    hall_invite = text("邀请", "邀請", "Invite"),
    hall_invited = text("已邀请", "已邀請", "Invited"),
    hall_table = text("你的牌桌", "你的牌桌", "Your table"),
    hall_you = text("你", "你", "You"),
    hall_leave = text("离开这张牌桌", "離開這張牌桌", "Leave this table"),
    person_here = text("在大厅", "在大廳", "in the hall"),
    person_playing = text("对局中", "對局中", "in a match"),
    person_seated = text("在你的牌桌", "在你的牌桌", "at your table"),
    table_1 = text("轻松", "輕鬆", "Gentle"),
    table_2 = text("热闹", "熱鬧", "Lively"),
    table_3 = text("较真", "較真", "Keen"),
    table_4 = text("激烈", "激烈", "Fierce"),
    table_about_1 = text("对手的金币比你少得多。", "對手的金幣比你少得多。", "The others have much less gold than you."),
    table_about_2 = text("对手的金币比你少。", "對手的金幣比你少。", "The others have less gold than you."),
    table_about_3 = text("对手的金币比你略少。", "對手的金幣比你略少。", "The others have a little less gold than you."),
    table_about_4 = text("对手的金币和你一样多。", "對手的金幣和你一樣多。", "The others have as much gold as you."),
    table_guest = text("你是{0}的客人，由{0}开局。", "你是{0}的客人，由{0}開局。", "You are {0}'s guest: {0} begins the match."),
    league_step_1 = text("一", "一", "I"),
    league_step_2 = text("二", "二", "II"),
    league_step_3 = text("三", "三", "III"),
    league_copper = text("青铜{0}段", "青銅{0}段", "Copper {0}"),
    league_silver = text("白银{0}段", "白銀{0}段", "Silver {0}"),
    league_gold = text("黄金{0}段", "黃金{0}段", "Gold {0}"),

    -- The book of heroes.
    book_hint = text("点击种族或职业，只看同类英雄", "點擊種族或職業，只看同類英雄", "Press a race or a job to see only its heroes"),
    book_health = text("生命", "生命", "Health"),
    book_attack = text("攻击", "攻擊", "Attack"),
    book_level = text("{0}   +{1}%", "{0}   +{1}%", "{0}   +{1}%"),

    -- The ranking and the last matches.
    ranking_hint = text("第一名加 {0} 分，第八名减 {1} 分", "第一名加 {0} 分，第八名減 {1} 分", "A first place brings {0}, a last one costs {1}"),
    ranking_nobody = text("还没有人打完一局。\n第一个上榜的会是你吗？", "還沒有人打完一局。\n第一個上榜的會是你嗎？", "Nobody has finished a match yet.\nWill you be the first?"),
    matches_nothing = text("你的对局会记在这里。", "你的對局會記在這裡。", "Your matches will be kept here."),
    matches_table = text("牌桌 {0}", "牌桌 {0}", "Table {0}"),
    time_today = text("今天 {0}", "今天 {0}", "Today, {0}"),
    time_yesterday = text("昨天", "昨天", "Yesterday"),
    time_day_0 = text("星期日", "星期日", "Sunday"),
    time_day_1 = text("星期一", "星期一", "Monday"),
    time_day_2 = text("星期二", "星期二", "Tuesday"),
    time_day_3 = text("星期三", "星期三", "Wednesday"),
    time_day_4 = text("星期四", "星期四", "Thursday"),
    time_day_5 = text("星期五", "星期五", "Friday"),
    time_day_6 = text("星期六", "星期六", "Saturday"),

    -- Invitations to a table.
    invite_title = text("邀请", "邀請", "Invitation"),
    invite_text = text("邀请你去牌桌 {0}：{1}", "邀請你去牌桌 {0}：{1}", "asks you to table {0}: {1}"),
    invite_yes = text("好的", "好的", "With pleasure"),
    invite_no = text("下次吧", "下次吧", "Not now"),

    -- Help.
    help_win = text("怎样才能获胜？", "怎樣才能獲勝？", "How do I win?"),
    help_win_text = text(
        "买下英雄，放上棋盘，他们自己会战斗。谁输谁掉生命，留到最后的人获胜。",
        "買下英雄，放上棋盤，他們自己會戰鬥。誰輸誰掉生命，留到最後的人獲勝。",
        "Buy heroes and place them on the board; they fight by themselves. Losing costs health. The last one standing wins."),
    help_stars = text("星星是什么？", "星星是什麼？", "What do the stars mean?"),
    help_stars_text = text("三个相同的英雄会合成一个更强的，多一颗星。", "三個相同的英雄會合成一個更強的，多一顆星。", "Three equal heroes join into a stronger one, with a star more."),
    help_kinds = text("为什么要选同类英雄？", "為什麼要選同類英雄？", "Why choose heroes of one kind?"),
    help_kinds_text = text("同种族或同职业的不同英雄互相助力：两名、四名、六名时各强一级。图鉴里都写着。", "同種族或同職業的不同英雄互相助力：兩名、四名、六名時各強一級。圖鑑裡都寫著。", "Different heroes of one race or job help each other: more with two, four and six of them. The book tells how."),
    help_tables = text("四张牌桌有什么不同？", "四張牌桌有什麼不同？", "How do the four tables differ?"),
    help_tables_text = text("电脑对手的金币越来越多。得了第一名，大厅会建议你去下一桌。", "電腦對手的金幣越來越多。得了第一名，大廳會建議你去下一桌。", "From table to table the computers get more gold. After a first place the hall proposes the next one."),
    help_rank = text("段位怎么升？", "段位怎麼升？", "How do I climb the ranks?"),
    help_rank_text = text("前四名得分，最后三名扣分，但不会低于零。", "前四名得分，最後三名扣分，但不會低於零。", "The first four places bring experience, the last three cost some. It never falls below zero."),
    help_keys = text("有快捷键吗？", "有快捷鍵嗎？", "Are there keys?"),
    help_keys_text = text(
        "Enter 按下蓝色按钮，Esc 关闭窗口，F11 切换全屏。对局中：空格准备，1 到 5 买卡，R 换卡，K 锁定，T 训练。",
        "Enter 按下藍色按鈕，Esc 關閉視窗，F11 切換全螢幕。對局中：空白鍵準備，1 到 5 買卡，R 換卡，K 鎖定，T 訓練。",
        "Enter presses the blue button, Esc closes a window, F11 fills the screen. In a match: Space for ready, 1 to 5 buy, R new cards, K keep, T train."),

    -- The settings.
    settings = text("设置", "設定", "Settings"),
    settings_language = text("语言", "語言", "Language"),
    settings_sound = text("声音", "聲音", "Sound"),
    settings_music = text("音乐", "音樂", "Music"),
    settings_effects = text("音效", "音效", "Effects"),
    settings_picture = text("画面", "畫面", "Picture"),
    settings_full_screen = text("全屏", "全螢幕", "Full screen"),
    settings_quality = text("画质", "畫質", "Quality"),
    settings_smooth = text("流畅", "流暢", "Smooth"),
    settings_finest = text("极致", "極致", "Finest"),
    settings_match = text("对局", "對局", "Match"),
    settings_sort = text("备战席自动排序", "備戰席自動排序", "Sort the bench"),
    settings_walk = text("棋手移动", "棋手移動", "Let my figure walk about"),
    settings_shake = text("战斗震屏", "戰鬥震屏", "Shake on heavy hits"),
    settings_password = text("修改密码", "修改密碼", "Change password"),
    password_new = text("新密码", "新密碼", "New password"),
    password_again = text("再输入一次", "再輸入一次", "The same again"),
    password_change = text("修改", "修改", "Change"),
    password_empty = text("请输入新密码。", "請輸入新密碼。", "Please enter a new password."),
    password_other = text("两次输入的密码不一致。", "兩次輸入的密碼不一致。", "The two passwords differ."),
    password_changed = text("密码已修改。", "密碼已修改。", "Your password is changed."),
    settings_sign_out = text("退出登录", "登出", "Sign out"),
    settings_quit = text("退出游戏", "退出遊戲", "Quit game"),

    -- News.
    news_welcome = text("欢迎来到牌桌", "歡迎來到牌桌", "Welcome to the table"),
    news_welcome_text = text(
        "三十六位小小英雄正在等你。买下三枚相同的棋子，它们就会升星；同族同职业的英雄站在一起会更强。",
        "三十六位小小英雄正在等你。買下三枚相同的棋子，它們就會升星；同族同職業的英雄站在一起會更強。",
        "Thirty-six little heroes wait for you. Three alike join into one with a star more, and heroes of one race or job make each other stronger."),
    news_languages = text("三种语言", "三種語言", "Three languages"),
    news_languages_text = text("可随时在登录界面或设置中切换语言。", "可隨時在登入介面或設定中切換語言。", "Change the language at any time, on the login screen or in the settings."),

    -- Login and connection.
    denglu1 = text("密码错误", "密碼錯誤", "Wrong password"),
    denglu2 = text("账号已被封禁", "帳號已被封禁", "This account is banned"),
    Reconnecting1 = text("连接已断开，正在第{0}次重新连接", "連線已斷開，正在第{0}次重新連線", "The connection was lost. Attempt {0} to reconnect"),
    duanxianchonglian1 = text("网络连接", "網路連線", "Connection"),
    duanxianchonglian3 = text("无法连接服务器，是否重试？", "無法連線伺服器，是否重試？", "The server can't be reached. Try again?"),
    duanxianchonglian4 = text("退出游戏", "退出遊戲", "Quit game"),
    duanxianchonglian5 = text("重试", "重試", "Try again"),
    duanxianchonglian6 = text("网络已断开", "網路已斷開", "The connection was lost"),
    duanxianchonglian7 = text("您的账号在别处登录", "您的帳號在別處登入", "Your account was used to log in elsewhere"),
    duanxianchonglian8 = text("服务器正在维护", "伺服器正在維護", "The server is closed for maintenance"),
    duanxianchonglian9 = text("今日游戏时间已用完", "今日遊戲時間已用完", "Your playing time for today is used up"),
    duanxianchonglian10 = text("已重新连接", "已重新連線", "Connected again"),
    duanxianchonglian13 = text("账号状态异常", "帳號狀態異常", "There is a problem with this account"),

    -- Equipment and what it is good for.
    equip_sword = text("短剑", "短劍", "Sword"),
    equip_desc_sword = text("提高攻击力", "提高攻擊力", "Adds attack"),
    equip_armour = text("胸甲", "胸甲", "Breastplate"),
    equip_desc_armour = text("提高生命", "提高生命", "Adds health"),
    equip_staff = text("法杖", "法杖", "Staff"),
    equip_desc_staff = text("提高技能伤害", "提高技能傷害", "Adds skill damage"),
    equip_ring = text("戒指", "戒指", "Ring"),
    equip_desc_ring = text("提高攻击力和技能伤害", "提高攻擊力和技能傷害", "Adds attack and skill damage"),
    equip_boots = text("皮靴", "皮靴", "Boots"),
    equip_desc_boots = text("提高生命和攻击力", "提高生命和攻擊力", "Adds health and attack"),
    equip_potion = text("药水", "藥水", "Potion"),
    equip_desc_potion = text("提高生命和技能伤害", "提高生命和技能傷害", "Adds health and skill damage"),
}

for id, row in pairs(require "common.HeroTexts") do texts[id] = row end
for id, row in pairs(require "common.LostTexts") do texts[id] = text(row[1], row[2], row[3]) end
return texts
