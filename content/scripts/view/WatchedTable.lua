-- Says whose table the player is looking at, and leads back to where he can do something: his own table, or the heroes on offer.
WatchedTable = {}
WatchedTable.__index = WatchedTable

function WatchedTable.new(node)
    UIEventListener.Get(node:Child("way/back")).onClick = Match.goBack
    return setmetatable({ node = node }, WatchedTable)
end

function WatchedTable:show()
    local uid = Match.watched()
    self.node:SetActive(uid ~= nil)
    if not uid then return end
    self.node:Child("name"):Get(TextMulti).Content = User.isMe(uid) and Texts.of("hall_table")
        or Texts.of("watched_table", LuaCallCS.GetFightUserDataByUId(uid).name)
    self.node:Child("way"):SetActive(Match.canGoBack())
    self.node:Child("way/back/label"):Get(TextMulti).Content = Texts.of(Match.isBidding() and "watched_to_bids" or "watched_to_mine")
end
