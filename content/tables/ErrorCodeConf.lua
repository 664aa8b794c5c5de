-- Why the server refuses something, by its codes.
local function row(property, CN, TW, EN)
    return { property = property, CN = CN, TW = TW, HK = TW, EN = EN }
end

local rows = {
    [171] = row("WrongPassword", "密码错误。", "密碼錯誤。", "The password is wrong."),
    [209] = row("KickedOut", "您已被请出游戏。", "您已被請出遊戲。", "The server has ended your game."),
    [227] = row("NoName", "请输入账号。", "請輸入帳號。", "Please enter your account."),
    [228] = row("LongName", "名字太长了。", "名字太長了。", "This name is too long."),
    [229] = row("NotSaved", "服务器无法保存，请稍后再试。", "伺服器無法儲存，請稍後再試。", "The server can't save this. Please try again later."),
    [230] = row("UnknownPlayer", "没有这位玩家。", "沒有這位玩家。", "There is no such player."),
    [231] = row("NotAllowed", "您不能这样做。", "您不能這樣做。", "You can't do that."),
    [232] = row("TooManyNotes", "保存的内容太多了。", "儲存的內容太多了。", "There is no room for more notes."),
    [241] = row("NotHere", "这位玩家已经离开。", "這位玩家已經離開。", "This player has left."),
    [242] = row("InMatch", "还有人在对局中。", "還有人在對局中。", "Somebody is still in a match."),
    [243] = row("TableFull", "牌桌已坐满。", "牌桌已坐滿。", "This table is full."),
    [244] = row("InvitationOver", "这份邀请已失效。", "這份邀請已失效。", "This invitation is over."),
}

for code, error in pairs(rows) do error.id = code end
return rows
