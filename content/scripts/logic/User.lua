-- The player: the profile as the server knows it, and who else is here.
User = { info = nil, friends = {} }

local EXP_PER_LEVEL = 100
-- What the list of people says: SyncFriendsType and FriendMsgType.
local EVERYBODY, GONE = 1, 2

function User.start()
    Link.listen("Hall/initUserInfo", User, User.onInfo)
    Link.listen("Friends/syncFriendsList", User, User.onFriends)
    Events.add("loginSuccessed", User, User.askForFriends)
end

-- How far the player is on the way to the next level, from 0 to 1.
function User.levelPart()
    return User.info.exp % EXP_PER_LEVEL / EXP_PER_LEVEL
end

function User:onInfo(info)
    self.info = info
    GameCommon.instance.myUserData.uid = info.uid
    Events.raise("userChanged")
end

function User:askForFriends()
    Link.ask("Friends/syncFriendsListReq")
end

-- Everybody at once, or what has changed.
function User:onFriends(list)
    if list.syncType == EVERYBODY then self.friends = {} end
    for _, changed in ipairs(list.friendList) do
        local place = #self.friends + 1
        for i, friend in ipairs(self.friends) do
            if friend.uid == changed.uid then place = i end
        end
        if changed.friendType ~= GONE then
            self.friends[place] = changed
        elseif self.friends[place] then
            table.remove(self.friends, place)
        end
    end
    Events.raise("friendsChanged")
end
