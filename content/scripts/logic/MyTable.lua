-- The table of the player's next match: its number, from 1 to 4, and who has been asked to it. The first one leads it.
-- "isAwaited": a match goes on that the player has left with the program. "isGoingOn": the player comes from a match, and the
-- next one may begin at once.
MyTable = { number = 1, people = {}, isSeeking = false, isAwaited = false, isGoingOn = false }

local EASIEST, HARDEST = 1, #GetConfData("MatchRules").tables
local AGREE, REFUSE = 1, 2
local HAS_AGREED = 1
-- Who was refused doesn't disturb the player again for so many seconds.
local QUIET = 30
-- The server knows no match of the player.
local NO_MATCH = 160
-- A match that doesn't begin so soon is waited for in the hall.
local AT_ONCE = 1.5

function MyTable.start()
    Link.listen("Team/syncTeamMsg", MyTable, MyTable.onPeople)
    Link.listen("Team/inviteToUser", MyTable, MyTable.onInvitation)
    Link.listen("Team/teamEnterMatching", MyTable, MyTable.onLeaderPlays)
    Events.add("matchesChanged", MyTable, MyTable.propose)
    Events.add("matchBegan", MyTable, MyTable.onFound)
    Events.add("loginSuccessed", MyTable, MyTable.onLogin)
    Events.add("reloginSuccessed", MyTable, MyTable.onReturn)
end

-- Whether another player leads the table.
function MyTable.isGuest()
    return #MyTable.people > 0 and not User.isMe(MyTable.people[1].useID)
end

-- Whether the player may say how strong the others at the table are.
function MyTable.canChoose()
    return not MyTable.isGuest() and not MyTable.isSeeking
end

-- Whether the player is free to play and somebody at the table isn't: the next match has to wait.
function MyTable.isWaiting()
    local isWaiting = false
    for _, person in ipairs(MyTable.people) do
        if person.fighting and User.isMe(person.useID) then return false end
        isWaiting = isWaiting or person.fighting
    end
    return isWaiting
end

function MyTable.hasAgreed(person)
    return person.readyStatus == HAS_AGREED
end

-- The person at the table with this id, asked or seated.
function MyTable.find(id)
    for _, person in ipairs(MyTable.people) do
        if person.useID == id then return person end
    end
end

function MyTable.choose(number)
    if not MyTable.canChoose() then return end
    MyTable.number = number
    if #MyTable.people > 0 then Link.act("Team/leaderSetMode", { modeID = number }) end
    Events.raise("tableChanged")
end

function MyTable.invite(person)
    Link.act("Team/inviteFriendsToTeam", { friendID = person.uid, modeID = MyTable.number })
end

local function reply(invitation, type)
    Link.act("Team/replyInvite", { replyType = type, inviterID = invitation.inviterID, teamID = invitation.teamID })
end

-- Whom the player has refused a moment ago, by their ids.
local refused = {}

function MyTable.answer(invitation, isAgreed)
    reply(invitation, isAgreed and AGREE or REFUSE)
    if isAgreed then return end
    refused[invitation.inviterID] = true
    Tweens.After(nil, QUIET, function() refused[invitation.inviterID] = nil end)
end

function MyTable.leave()
    Link.act("Team/userLeaveTeam")
end

-- Begins the match with those at the table. Who is alone there may have to wait a little for others.
function MyTable.play()
    if #MyTable.people > 0 then
        Link.ask("Team/enterMatching", nil, MyTable, MyTable.onBegin)
    else
        Link.ask("Match/matchRequest", { modeID = MyTable.number }, MyTable, MyTable.onSeek)
    end
end

-- Leaves a match for the next one. Only who has to wait sees the hall between them.
function MyTable.playOn(leave)
    if MyTable.isGoingOn then return end
    -- The leader begins it.
    if MyTable.isGuest() then return leave() end
    MyTable.goOn(leave)
    MyTable.play()
end

function MyTable.goOn(leave)
    MyTable.isGoingOn = true
    leave()
    Tweens.After(LuaCallCS.getMainCanvas().Object, AT_ONCE, MyTable.waitInHall)
end

function MyTable.waitInHall()
    if not MyTable.isGoingOn then return end
    MyTable.isGoingOn = false
    Events.raise("hallWanted")
end

function MyTable.stopSeeking()
    Link.ask("Match/cancelMatchRequest", { modelId = MyTable.number })
    MyTable:onFound()
end

function MyTable:onLogin()
    Link.ask("Fight/reconnectLoad", nil, self, function(_, reply)
        self.isAwaited = reply.errorCode ~= NO_MATCH
        -- It has begun behind the last one's result.
        if self.isAwaited and Match.isRunning and Match.result then
            MyTable.goOn(Match.leave)
            MyTable.goBack()
        end
        Events.raise("matchAwaits")
    end)
end

-- The connection was lost for a while, and is there again. The server tells of the table and of invitations that still hold.
function MyTable:onReturn()
    InvitePanel:close()
    if Match.isRunning and not Match.result then return end
    if self.isSeeking then MyTable.play() else self:onLogin() end
end

-- To the match that goes on, as soon as the hall is there.
function MyTable.goBack()
    if not MyTable.isAwaited then return end
    MyTable.isAwaited = false
    showTween(Texts.of("match_back"))
    Link.ask("Match/matchRequest", { modeID = MyTable.number }, MyTable, function(self, reply)
        self.number, Match.table = reply.recommendModeID, reply.recommendModeID
    end)
end

function MyTable:onBegin(reply)
    if reply.errCode ~= 0 then self:onRefused(reply.errCode) end
end

function MyTable:onRefused(code)
    Toast.refuse(LuaGetErrorCodeText(code))
    MyTable.waitInHall()
end

function MyTable:onSeek(reply)
    if reply.errorCode ~= 0 then return self:onRefused(reply.errorCode) end
    self.isSeeking = not Match.isRunning
    Events.raise("tableChanged")
end

function MyTable:onFound()
    self.isSeeking, self.isGoingOn = false, false
    Events.raise("tableChanged")
end

-- The match comes in a moment, and has no room for the players of the last one. Its result may still be open.
function MyTable:onLeaderPlays()
    if Match.isRunning then MyTable.goOn(Match.leave) end
end

function MyTable:onInvitation(invitation)
    -- The guided match goes on by itself: nobody has to wait for an answer.
    if Guide.isRunning or refused[invitation.inviterID] then return reply(invitation, REFUSE) end
    -- Only one can be seen.
    local last = InvitePanel.node and InvitePanel.data
    if last and last.teamID ~= invitation.teamID then reply(last, REFUSE) end
    InvitePanel:open(invitation)
end

function MyTable:onPeople(team)
    self.people = team.userMsgList
    -- Two have asked each other, and the other one has said yes.
    local asked = InvitePanel.node and InvitePanel.data
    local host = asked and MyTable.find(asked.inviterID)
    if host and MyTable.hasAgreed(host) then
        reply(asked, REFUSE)
        InvitePanel:close()
    end
    if #self.people > 0 then self.number, self.isSeeking = team.teamMod, false end
    Events.raise("tableChanged")
end

-- After a first place the next harder one, after one of the last two the easier.
function MyTable:propose()
    local last = User.matches[1]
    if not last or #self.people > 0 then return end
    local step = last.rank == 1 and 1 or last.rank >= 7 and -1 or 0
    self.number = math.max(EASIEST, math.min(HARDEST, last.modelID + step))
    Events.raise("tableChanged")
end
