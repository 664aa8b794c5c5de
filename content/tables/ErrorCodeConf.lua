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
    [233] = row("NewName", "这里还没有叫“{0}”的玩家。要用这个名字开始吗？", "這裡還沒有叫「{0}」的玩家。要用這個名字開始嗎？", "Nobody here is called “{0}” yet. Begin with this name?"),

    -- At the table where players gather.
    [241] = row("NotHere", "这位玩家已经离开。", "這位玩家已經離開。", "This player has left."),
    [242] = row("InMatch", "还有人在对局中。", "還有人在對局中。", "Somebody is still in a match."),
    [243] = row("TableFull", "牌桌已坐满。", "牌桌已坐滿。", "This table is full."),
    [244] = row("InvitationOver", "这份邀请已失效。", "這份邀請已失效。", "This invitation is over."),

    -- In a match.
    [160] = row("NoMatch", "对局已经结束。", "對局已經結束。", "This match is over."),
    [300] = row("BadMessage", "服务器没听懂。", "伺服器沒聽懂。", "The server didn't understand that."),
    [301] = row("NotNow", "现在还不行。", "現在還不行。", "Not now."),
    [302] = row("NoGold", "金币不够。", "金幣不夠。", "Not enough gold."),
    [303] = row("BenchIsFull", "备战席已满。把英雄拖到商店就能卖掉。", "備戰席已滿。把英雄拖到商店就能賣掉。", "The bench is full. Sell a hero: drag it to the store."),
    [304] = row("NoSuchCard", "这张卡已经不在了。", "這張卡已經不在了。", "This card is gone."),
    [305] = row("NoSuchHero", "这位英雄不在您的队伍里。", "這位英雄不在您的隊伍裡。", "This hero isn't in your team."),
    [306] = row("NoSuchCell", "英雄不能站在那里。", "英雄不能站在那裡。", "Nobody can stand there."),
    [307] = row("NoSuchItem", "这件装备已经不在了。", "這件裝備已經不在了。", "This piece is gone."),
    [308] = row("HeroCarriesAll", "这位英雄带不下更多装备了。", "這位英雄帶不下更多裝備了。", "This hero can't carry more."),
    [309] = row("HighestLevel", "已经是最高等级。", "已經是最高等級。", "This is the highest level."),
    [310] = row("NoSuchOffer", "这位英雄不参加竞价。", "這位英雄不參加競價。", "There are no bids for this hero."),
    [311] = row("BidTooLow", "出价太低了。", "出價太低了。", "This bid is too low."),
    [312] = row("NoSuchTable", "没有这张牌桌。", "沒有這張牌桌。", "There is no such table."),
    [313] = row("AlreadySeeking", "已经在找牌桌了。", "已經在找牌桌了。", "You are looking for a table already."),
}

for code, error in pairs(rows) do error.id = code end
return rows
