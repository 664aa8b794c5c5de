-- The table of the player's next match: its number, from 1 to 4, and who has been asked to it. The first one leads it.
-- "isAwaited": a match goes on that the player has left with the program. "isGoingOn": the player comes from a match, and the
-- next one may begin at once.
MyTable = { number = 1, people = {}, isSeeking = false, isAwaited = false, isGoingOn = false }

local EASIEST, HARDEST = 1, 4
local AGREE, REFUSE = 1, 2
local HAS_AGREED = 1
-- The server knows no match of the player.
local NO_MATCH = 160
-- A match that doesn't begin so soon is waited for in the hall.
local AT_ONCE = 1.5

function MyTable.start()
    Link.listen("Team/syncTeamMsg", MyTable, MyTable.onPeople)
    Link.listen("Team/inviteToUser", MyTable, MyTable.onInvitation)
    Events.add("matchesChanged", MyTable, MyTable.propose)
    Events.add("matchBegan", MyTable, MyTable.onFound)
    Events.add("loginSuccessed", MyTable, MyTable.onLogin)
end

-- Whether another player leads the table.
function MyTable.isGuest()
    return #MyTable.people > 0 and not User.isMe(MyTable.people[1].useID)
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
    MyTable.number = number
    if #MyTable.people > 0 then Link.act("Team/leaderSetMode", { modeID = number }) end
    Events.raise("tableChanged")
end

function MyTable.invite(person)
    Link.act("Team/inviteFriendsToTeam", { friendID = person.uid, modeID = MyTable.number })
end

function MyTable.answer(invitation, isAgreed)
    Link.act("Team/replyInvite", { replyType = isAgreed and AGREE or REFUSE, inviterID = invitation.inviterID, teamID = invitation.teamID })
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
    MyTable.isGoingOn = true
    leave()
    MyTable.play()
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
        Events.raise("matchAwaits")
    end)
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

function MyTable:onInvitation(invitation)
    -- The guided match goes on by itself: nobody has to wait for an answer.
    if Guide.isRunning then return MyTable.answer(invitation, false) end
    InvitePanel:open(invitation)
end

function MyTable:onPeople(team)
    self.people = team.userMsgList
    if #self.people > 0 then self.number = team.teamMod end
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
