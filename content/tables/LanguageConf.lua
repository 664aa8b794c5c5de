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
    login_stay = text("保持登录", "保持登入", "Stay signed in"),
    login_new = text("注册账号", "註冊帳號", "New account"),
    login_new_help = text("取一个新名字和密码，点击开始即可。", "取一個新名字和密碼，點擊開始即可。", "Choose a new name and a password, then press Start."),
    login_start = text("开始游戏", "開始遊戲", "Start"),
    login_no_name = text("请输入账号", "請輸入帳號", "Please enter your account"),
    login_servers = text("选择服务器", "選擇伺服器", "Servers"),
    login_last_server = text("上次登录", "上次登入", "Last time"),
    server_maple = text("枫木桌", "楓木桌", "Maple Table"),
    server_quiet = text("流畅", "流暢", "quiet"),

    -- News.
    news_welcome = text("欢迎来到牌桌", "歡迎來到牌桌", "Welcome to the table"),
    news_welcome_text = text(
        "三十六位小小英雄正在等你。买下三枚相同的棋子，它们就会升星；同族同职业的英雄站在一起会更强。",
        "三十六位小小英雄正在等你。買下三枚相同的棋子，它們就會升星；同族同職業的英雄站在一起會更強。",
        "Thirty-six little heroes wait for you. Three alike join into one with a star more, and heroes of one race or job make each other stronger."),
    news_languages = text("三种语言", "三種語言", "Three languages"),
    news_languages_text = text("可随时在登录界面或设置中切换语言。", "可隨時在登入介面或設定中切換語言。", "Change the language at any time, here or in the settings."),

    -- Login and connection.
    denglu1 = text("密码错误", "密碼錯誤", "Wrong password"),
    denglu2 = text("账号已被封禁", "帳號已被封禁", "This account is banned"),
    Reconnecting1 = text("连接已断开，正在第{0}次重新连接", "連線已斷開，正在第{0}次重新連線", "The connection was lost. Attempt {0} to reconnect"),
    duanxianchonglian1 = text("网络连接", "網路連線", "Connection"),
    duanxianchonglian3 = text("无法连接服务器，是否重试？", "無法連線伺服器，是否重試？", "The server can't be reached. Try again?"),
    duanxianchonglian4 = text("退出游戏", "退出遊戲", "Leave the game"),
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
return texts
