-- A friend in the hall's list.
FriendRow = {}

-- By the number of the friend's state: its text, and whether the friend can be asked to play.
local states = {
    [1] = { text = "friend_here", isFree = true },
    [2] = { text = "friend_playing" },
    [3] = { text = "friend_choosing", isFree = true },
    [4] = { text = "friend_choosing", isFree = true },
    [5] = { text = "friend_away" },
}

local FREE, BUSY = Colour.Parse("A9DC95"), Colour.Parse("B7A28A")
local FREE_RING, BUSY_RING = Colour.Parse("8FD07C"), Colour.Parse("8A7463")

local function stateOf(friend)
    return states[friend.state] or states[5]
end

function FriendRow.isHere(friend)
    return stateOf(friend) ~= states[5]
end

function FriendRow.add(list, friend)
    local row, state = list:Child("friend"):Copy(list), stateOf(friend)
    row:Child("name"):Get(TextMulti).Content = friend.name
    local text = row:Child("state"):Get(TextMulti)
    text.Content, text.Colour = Texts.of(state.text), state.isFree and FREE or BUSY
    row:Child("portrait/ring"):Get(Image).Colour = state.isFree and FREE_RING or BUSY_RING
    Pictures.show(row:Child("portrait/head"):Get(CircleImage), friend.icon)

    local invite = row:Child("invite")
    invite:SetActive(state.isFree == true)
    UIEventListener.Get(invite).onClick = function()
        invite:SetActive(false)
        showTween(Texts.of("friend_invited", friend.name))
    end
    row:SetActive(true)
    return row
end
