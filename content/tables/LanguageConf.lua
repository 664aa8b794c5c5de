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
    connecting = text("正在连接…", "正在連線…", "Connecting…"),

    -- The login screen.
    login_motto = text("八人一桌，小小英雄", "八人一桌，小小英雄", "Eight players, one table, little heroes"),
    login_welcome = text("欢迎回来", "歡迎回來", "Welcome"),
    login_account = text("账号", "帳號", "Account"),
    login_password = text("密码", "密碼", "Password"),
    login_server = text("服务器", "伺服器", "Server"),
    login_latency = text("{0} 毫秒", "{0} 毫秒", "{0} ms"),
    login_stay = text("保持登录", "保持登入", "Stay signed in"),
    login_new = text("注册账号", "註冊帳號", "New account"),
    login_new_help = text("取一个新名字和密码，点击开始即可。", "取一個新名字和密碼，點擊開始即可。", "Enter a new name and password to begin."),
    login_start = text("开始游戏", "開始遊戲", "Start"),
    login_no_name = text("请输入账号", "請輸入帳號", "Please enter your account"),
    login_servers = text("选择服务器", "選擇伺服器", "Servers"),
    login_last_server = text("上次登录", "上次登入", "Last time"),
    server_maple = text("枫木桌", "楓木桌", "Maple Table"),
    server_quiet = text("流畅", "流暢", "quiet"),

    -- The hall.
    hall_news = text("公告", "公告", "News"),
    hall_rank = text("排行榜", "排行榜", "Ranking"),
    hall_sign_in = text("签到", "簽到", "Sign in"),
    hall_quiz = text("答题", "答題", "Quiz"),
    hall_cup = text("大奖赛", "大獎賽", "Cup"),
    hall_tasks = text("任务", "任務", "Tasks"),
    hall_pack = text("背包", "背包", "Pack"),
    hall_heroes = text("图鉴", "圖鑑", "Heroes"),
    hall_lineups = text("备战", "備戰", "Line-ups"),
    hall_looks = text("装扮", "裝扮", "Looks"),
    hall_shop = text("商城", "商城", "Shop"),
    hall_season = text("赛季", "賽季", "Season"),
    hall_friends = text("好友", "好友", "Friends"),
    hall_chat = text("和牌桌上的大家聊聊", "和牌桌上的大家聊聊", "Talk to the others at the table"),
    hall_invite = text("邀请", "邀請", "Invite"),
    hall_play = text("开始对战", "開始對戰", "Play"),
    hall_level = text("等级 {0}", "等級 {0}", "Lv {0}"),
    hall_soon = text("“{0}”还在筹备中，敬请期待！", "「{0}」還在籌備中，敬請期待！", "Coming soon: {0}"),
    hall_mail = text("邮件", "郵件", "Mail"),
    hall_talk = text("聊天", "聊天", "Chat"),
    hall_more = text("对战会带来更多。", "對戰會帶來更多。", "Matches bring you more of these."),
    hall_mode = text("经典对局", "經典對局", "Classic match"),
    friend_here = text("在大厅", "在大廳", "in the hall"),
    friend_choosing = text("准备中", "準備中", "choosing heroes"),
    friend_playing = text("对局中", "對局中", "in a match"),
    friend_away = text("离线", "離線", "away"),
    friend_invited = text("已邀请{0}", "已邀請{0}", "{0} has been invited"),
    league_step_1 = text("一", "一", "I"),
    league_step_2 = text("二", "二", "II"),
    league_step_3 = text("三", "三", "III"),
    league_copper = text("青铜{0}段", "青銅{0}段", "Copper {0}"),
    league_silver = text("白银{0}段", "白銀{0}段", "Silver {0}"),
    league_gold = text("黄金{0}段", "黃金{0}段", "Gold {0}"),

    -- The settings.
    settings = text("设置", "設定", "Settings"),
    settings_language = text("语言", "語言", "Language"),
    settings_sound = text("声音", "聲音", "Sound"),
    settings_music = text("音乐", "音樂", "Music"),
    settings_effects = text("音效", "音效", "Effects"),
    settings_voice = text("自动播放语音", "自動播放語音", "Play voice messages"),
    settings_picture = text("画面", "畫面", "Picture"),
    settings_quality = text("画质", "畫質", "Quality"),
    settings_smooth = text("流畅", "流暢", "Smooth"),
    settings_finest = text("极致", "極致", "Finest"),
    settings_match = text("对局", "對局", "Match"),
    settings_combine = text("自动升星", "自動升星", "Combine heroes by themselves"),
    settings_sort = text("备战席自动排序", "備戰席自動排序", "Sort the bench"),
    settings_walk = text("棋手移动", "棋手移動", "Let my figure walk about"),
    settings_shake = text("战斗震屏", "戰鬥震屏", "Shake on heavy hits"),
    settings_record = text("隐藏战绩", "隱藏戰績", "Hide my match record"),
    settings_gift = text("兑换码", "兌換碼", "Gift code"),
    settings_password = text("修改密码", "修改密碼", "Change password"),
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
    duanxianchonglian4 = text("退出游戏", "退出遊戲", "Leave"),
    duanxianchonglian5 = text("确定", "確定", "OK"),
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
