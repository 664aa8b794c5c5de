-- The players of a match, the healthiest first. Pressing one shows the board on which that player is.
PlayersList = {}
PlayersList.__index = PlayersList

local WELL, ILL = 50, 25
local GOOD, FAIR, BAD = Colour.Parse("68C860"), Colour.Parse("EEB03C"), Colours.WARNING
local MY_RING, RIVAL_RING, OTHER_RING = Colour.Parse("9CC4FF"), Colour.Parse("FF9C8C"), Colours.BRASS_RING
local WON, LOST = Colour.Parse("FFC35C"), Colour.Parse("A9C3DD")
local OUT = 0.45
local STREAK = 2
local TICK_SIZE, TICK_SECONDS = 1.3, 0.12

function PlayersList.new(node)
    return setmetatable({ node = node, rows = {} }, PlayersList)
end

function PlayersList:show()
    local foe, users = Match.rival(), LuaCallCS.GetFightUserDataList()
    for place = 1, #users do
        local row = self:rowOf(users[place])
        -- The first child is the example.
        row.node.Transform.SiblingIndex = place
        self:showPlayer(row, users[place], foe)
    end
end

function PlayersList:rowOf(user)
    if not self.rows[user.uid] then
        local example = self.node:Child("list/player")
        local node = example:Copy(example.Parent)
        node:SetActive(true)
        Pictures.showHead(node:Child("portrait"), user.headIcon)
        UIEventListener.Get(node).onClick = function() Match.watch(user.uid) end
        self.rows[user.uid] = { node = node, health = HealthBar.new(node:Child("bar"), node:Child("health")) }
    end
    return self.rows[user.uid]
end

function PlayersList:showPlayer(row, user, foe)
    local node, isMine, isRival = row.node, User.isMe(user.uid), user.uid == foe
    local widgets = node:Get(PanelBindle)
    widgets.userName.Content = user.name
    node:Child("health"):SetActive(user.hp > 0)
    node:Child("out"):SetActive(user.hp == 0)
    node:Child("bar/life/fill"):Get(Image).Colour = user.hp > WELL and GOOD or user.hp > ILL and FAIR or BAD
    row.health:show(user.hp, user.maxHp)
    self:showStreak(node:Child("streak"), isRival and 0 or user.hp > 0 and Match.streakOf(user) or 0)

    node:Child("own"):SetActive(isMine)
    node:Child("watched"):SetActive(user.uid == Match.watched())
    node:Child("rival"):SetActive(isRival)
    node:Child("rival icon"):SetActive(isRival)
    self:showReady(node:Child("ready"), Match.ready[user.uid] == true)
    node:Child("portrait/ring"):Get(Image).Colour = isMine and MY_RING or isRival and RIVAL_RING or OTHER_RING
    node:Get(CanvasGroup).Alpha = user.hp > 0 and 1 or OUT
end

function PlayersList:showReady(tick, isReady)
    if isReady and not tick.IsSelfActive then Motion.pop(tick, TICK_SIZE, TICK_SECONDS) end
    tick:SetActive(isReady)
end

-- streak: fights won in a row; below 0 those that were lost
function PlayersList:showStreak(node, streak)
    local hasWon, count = streak > 0, node:Child("count"):Get(TextMulti)
    node:SetActive(math.abs(streak) >= STREAK)
    node:Child("won"):SetActive(hasWon)
    node:Child("lost"):SetActive(not hasWon)
    count.Content, count.Colour = tostring(math.abs(streak)), hasWon and WON or LOST
end
