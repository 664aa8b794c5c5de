-- The player: the profile as the server knows it, and the friends.
User = { info = nil, friends = {} }

local EXP_PER_LEVEL = 100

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

function User:onFriends(list)
    self.friends = list.friendList
    Events.raise("friendsChanged")
end
