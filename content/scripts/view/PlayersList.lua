-- The players of a match, the healthiest first. Pressing one shows the board on which that player is.
PlayersList = {}
PlayersList.__index = PlayersList

local WELL, ILL = 50, 25
local GOOD, FAIR, BAD = Colour.Parse("68C860"), Colour.Parse("EEB03C"), Colour.Parse("E4573F")
local MY_RING, RIVAL_RING, OTHER_RING = Colour.Parse("9CC4FF"), Colour.Parse("FF9C8C"), Colour.Parse("C9A05A")
local OUT = 0.45

function PlayersList.new(node)
    return setmetatable({ node = node, rows = {} }, PlayersList)
end

function PlayersList:show()
    local foe, users = Match.rival(), LuaCallCS.GetFightUserDataList()
    for place = 1, #users do self:showPlayer(self:row(place), users[place], foe) end
end

function PlayersList:row(place)
    if not self.rows[place] then
        local example = self.node:Child("list/player")
        local row = example:Copy(example.Parent)
        row:SetActive(true)
        self.rows[place] = { node = row }
    end
    return self.rows[place]
end

function PlayersList:showPlayer(row, user, foe)
    local node, isMine, isRival = row.node, User.isMe(user.uid), user.uid == foe
    local widgets = node:Get(PanelBindle)
    if row.uid ~= user.uid then
        row.uid = user.uid
        Pictures.showHead(node:Child("portrait"), user.headIcon)
        UIEventListener.Get(node).onClick = function() Match.watch(row.uid) end
    end
    widgets.userName.Content, widgets.hpTxt.Content = user.name, user.hp > 0 and tostring(user.hp) or "–"
    local bar = node:Child("bar")
    bar:Get(Slider).Value = user.hp / math.max(user.maxHp, 1)
    bar:Child("track/fill"):Get(Image).Colour = user.hp > WELL and GOOD or user.hp > ILL and FAIR or BAD

    node:Child("own"):SetActive(isMine)
    node:Child("rival"):SetActive(isRival)
    node:Child("rival icon"):SetActive(isRival)
    node:Child("ready"):SetActive(Match.ready[user.uid] == true)
    node:Child("portrait/ring"):Get(Image).Colour = isMine and MY_RING or isRival and RIVAL_RING or OTHER_RING
    node:Get(CanvasGroup).Alpha = user.hp > 0 and 1 or OUT
end
