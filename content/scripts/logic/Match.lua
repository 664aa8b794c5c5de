-- The match that the player is in: how it comes, goes by and ends. What is bought, bid for and worn, and who belongs
-- together, is in Store, Bids, Equipment and Fetters. Who plays, and what stands where, the program knows: ask LuaCallCS.
--
-- Panels draw what these tables hold, and follow their events. Here: "matchBegan" (all tables are fresh),
-- "readyChanged", "fightEnded" and "matchEnded". The program adds its own: "enterFightScene", "roundMessageChangedNotify"
-- with the new part of the round, "PlayerPropUpdate" with what changed of whom.
-- "table" is the number of the table at which it is played.
-- "whiteFlag" is the player who has been seen to give up.
Match = { isRunning = false, table = 1, ready = {}, streaks = {}, fight = nil, result = nil, whiteFlag = nil }

-- The panel type that tells the others how far the match has loaded.
local REPORTED = 0
local READY, NOT_READY = 1, 0

function Match.start()
    Events.add("openMatchPanel", Match, Match.enter)
    Events.add("roundMessageChangedNotify", Match, Match.onRound)
    Events.add("userBattleReady", Match, Match.onValues)
    Link.listen("Fight/syncReadyState", Match, Match.onReady)
    Link.listen("Fight/battleRoundEndNotify", Match, Match.onFightEnd)
    Link.listen("Fight/surrenderResult", Match, Match.onSurrender)
    Link.listen("Fight/battleResultNotify", Match, Match.onResult)
    Link.listen("Fight/battleFinishNotify", Match, Match.onEnd)
    Link.listen("Fight/reconnectScene", Match, Match.comeBack)
    Link.listen("Fight/reconnectExitFight", Match, Match.onMissedEnd)
    Events.add("loadHallScene", Match, Match.onMissedEnd)
end

-- ---- What the player does ----

-- While preparing and bidding. When everybody is ready, the next part of the round begins.
function Match.setReady(isReady)
    Link.act("Fight/setReadyState", { setState = isReady and READY or NOT_READY })
end

function Match.isReady()
    return Match.ready[User.info.uid] == true
end

-- The question whether the player means it comes before.
function Match.surrender()
    Link.act("Fight/surrender")
end

-- Whom the player meets, from the coming of the armies to the end of their fight, and whether it is a copy of that army.
-- The program keeps the players in pairs, also those of the last round.
function Match.rival()
    if Stage.now() < Stage.MEET or Stage.now() > Stage.FIGHT_END then return nil end
    local pairsOfPlayers = LuaCallCS.GetFightVsUserList()
    for place = 1, #pairsOfPlayers do
        if pairsOfPlayers[place] == User.info.uid then
            local other = pairsOfPlayers[place % 2 == 1 and place + 1 or place - 1]
            if not other then return nil end
            return other:match("^[^,]+"), other:find(",", 1, true) ~= nil
        end
    end
end

-- How many fights a player of the match has won in a row; below 0 those that were lost.
function Match.streakOf(user)
    return Match.streaks[user.uid] or user.streak
end

-- ---- Whose board is seen ----

-- Shows the board on which a player is now. Tells "boardWatched".
function Match.watch(uid)
    LuaCallCS.dispatchEventToCs("switchChessBoard", LuaCallCS.GetFightUserDataByUId(uid))
    Events.raise("boardWatched")
end

function Match.isBidding()
    return Stage.now() >= Stage.BID_READY
end

-- The player whose board is seen in place of what the player acts on: his own board, or the heroes on offer. Else nil.
function Match.watched()
    local uid = LuaCallCS.getCurrentViewUid()
    if not uid or uid == "" or User.isMe(uid) and not Match.isBidding() then return nil end
    return uid
end

-- Who is out has no board of his own any more.
function Match.canGoBack()
    return Match.watched() ~= nil and (Match.isBidding() or LuaCallCS.getSelfFightPayerAliveState())
end

function Match.goBack()
    if not Match.canGoBack() then return end
    if not Match.isBidding() then return Match.watch(User.info.uid) end
    LuaCallCS.dispatchEventToCs("turnBackBidScene")
    -- Only now the heroes on offer can be advised again.
    LuaCallCS.dispatchEventToCs("formationChangedOfferShopUpdata")
    Events.raise("boardWatched")
end

-- Back to the hall, when the player has seen the result.
function Match.leave()
    Match.isRunning = false
    LuaCallCS.dispatchEventToCs("onExitFight")
    LuaCallCS.dispatchEventToCs("exitFightScene")
    Events.raise("matchLeft")
end

-- ---- How it goes by ----

function Match:enter()
    self.isRunning, self.ready, self.streaks, self.fight, self.result, self.whiteFlag = true, {}, {}, nil, nil, nil
    self.table = MyTable.number
    self.lastBefore = User.lastMatch()
    Events.raise("matchBegan")
    LuaCallCS.dispatchEventToCs("loadFightScene", REPORTED)
end

function Match:onRound(round)
    if Guide.isRunning then return end
    self.ready = {}
    Events.raise("readyChanged")
    if round.stageValue == Stage.PREPARE and round.roundNumber == 1 then self:sendHome() end
    -- The other fights aren't shown: who looked at another board comes home for the own one.
    if round.stageValue == Stage.MEET and LuaCallCS.getCurrentViewUid() ~= User.info.uid then Match.watch(User.info.uid) end
end

-- The players' values at the beginning of a round hold how their last fight has ended.
function Match:onValues()
    self.streaks = {}
end

-- The player's figure has landed in the middle of the board. It goes to its own place, and then takes orders if the player likes.
function Match:sendHome()
    LuaCallCS.dispatchEventToCs("setChessPlayerMoveState", false)
    LuaCallCS.dispatchEventToCs("setChessPlayerMoveState", Settings.get("walks"))
end

-- The message counts those who are ready, and names the one who has changed.
function Match:onReady(change)
    self.ready[change.uid] = not self.ready[change.uid] or nil
    Events.raise("readyChanged")
end

-- One message for each fight; the player sees the own.
function Match:onFightEnd(message)
    for _, side in ipairs(message.roundResultList) do
        local streak = side.continueResult
        if side.realPlayer then self.streaks[side.uid] = streak.isWin and streak.num or -streak.num end
    end

    local own, other = table.unpack(message.roundResultList)
    if not User.isMe(own.uid) then own, other = other, own end
    if not User.isMe(own.uid) or not own.realPlayer then return end

    self.fight = { hasWon = own.result == 1, own = own, other = other }
    self:strike(self.fight.hasWon and other or own, self.fight.hasWon and own or other)
    Events.raise("fightEnded", self.fight)
end

-- Only the figure at the board that is being watched shows its flag.
function Match:onSurrender(player)
    if player.uid ~= LuaCallCS.getCurrentViewUid() then return end
    self.whiteFlag = player.uid
    LuaCallCS.dispatchEventToCs("chessPlayerSurrender", player.uid)
end

-- The winner's figure strikes the loser's. Who has given up is struck by nobody: the heroes cheer. A copy has no figure: its
-- heroes strike themselves, and nobody strikes it.
function Match:strike(loser, winner)
    local hasGivenUp = loser.uid == self.whiteFlag
    local isForHeroes = hasGivenUp or not winner.realPlayer
    LuaCallCS.dispatchEventToCs("roundFightResultAttackChess", {
        hurterId = isForHeroes and loser.uid or "", result = 1, roleHurtHP = loser.hurtHP, realPlayer = winner.realPlayer,
    })
    if winner.realPlayer and loser.realPlayer and not hasGivenUp then
        LuaCallCS.dispatchEventToCs("chessPlayerAttack", { hurter = loser.uid, hurtHp = loser.hurtHP })
    end
end

function Match:onResult(result)
    self.result = result
end

function Match:onEnd()
    Events.raise("matchEnded", self.result)
end

-- ---- Back after a lost connection ----

-- The server then tells everything anew.
function Match:comeBack()
    LuaCallCS.dispatchEventToCs("onReconnectClearData")
    LuaCallCS.dispatchEventToCs("reconnectUpdateUserData", REPORTED)
end

-- It ended meanwhile, or the server doesn't know it any more.
function Match:onMissedEnd()
    -- Who sees the result knows it already.
    if not self.isRunning or self.result then return end
    Match.leave()
    User.askForMatches(function()
        local last = User.matches[1]
        if User.lastMatch() == self.lastBefore then return showTween(Texts.of("match_lost")) end
        showTween(Texts.of("match_missed", Texts.of("result_place_" .. last.rank), Texts.gain(last.gainDanExp)))
    end)
end
