-- The player: the profile as the server knows it, the last matches, and who else is here.
User = { info = nil, matches = {}, people = {} }

-- What the list of people says: SyncFriendsType and FriendMsgType.
local EVERYBODY, GONE = 1, 2
-- What can be changed of the own profile.
local HERO = 1

function User.start()
    Link.listen("Hall/initUserInfo", User, User.onInfo)
    Link.listen("Friends/syncFriendsList", User, User.onPeople)
    Link.listen("Chat/notice", User, User.onNotice)
    -- Nobody is told of the others while away or in a match.
    for _, event in ipairs { "loginSuccessed", "reloginSuccessed", "matchLeft" } do Events.add(event, User, User.askForPeople) end
end

-- Whether an id, a number or a text, is the player's own.
function User.isMe(id)
    return tostring(id) == User.info.uid
end

-- Shows others a hero as the player's own.
function User.showHero(id)
    User.info.headIcon = tostring(id)
    Link.ask("Hall/userInfoUpdate", { typeId = HERO, value = User.info.headIcon })
    Events.raise("userChanged")
end

-- After the login, and when a match has changed the rank.
function User:onInfo(info)
    self.info = info
    GameCommon.instance.myUserData.uid = info.uid
    Events.raise("userChanged")
    User.askForMatches()
end

-- callBack: called when they are there
function User.askForMatches(callBack)
    Link.ask("Hall/userBattleHistory", { userID = User.info.uid }, User, function(self, history)
        self:onMatches(history)
        if callBack then callBack() end
    end)
end

-- The number of the latest match that the player has ended; 0 before the first.
function User.lastMatch()
    return User.matches[1] and User.matches[1].fightID or 0
end

function User:onMatches(history)
    self.matches = history.listData
    Events.raise("matchesChanged")
end

-- The server names texts that the player should read.
function User:onNotice(notice)
    for _, text in ipairs(notice.argus) do showTween(Texts.of(text.languageId, table.unpack(text.argus))) end
end

-- Somebody else who is here, by the id.
function User.find(id)
    for _, person in ipairs(User.people) do
        if person.uid == id then return person end
    end
end

function User:askForPeople()
    Link.ask("Friends/syncFriendsListReq")
end

-- Everybody at once, or what has changed.
function User:onPeople(list)
    if list.syncType == EVERYBODY then self.people = {} end
    for _, changed in ipairs(list.friendList) do
        local place = #self.people + 1
        for i, person in ipairs(self.people) do
            if person.uid == changed.uid then place = i end
        end
        if changed.friendType ~= GONE then
            self.people[place] = changed
        elseif self.people[place] then
            table.remove(self.people, place)
        end
    end
    Events.raise("peopleChanged")
end
