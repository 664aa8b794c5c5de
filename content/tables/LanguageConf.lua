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
}

for id, row in pairs(require "common.HeroTexts") do texts[id] = row end
return texts
