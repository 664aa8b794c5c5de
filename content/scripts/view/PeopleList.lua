-- Who else is in the hall, and can be asked to the player's table. It is as high as its people need, up to four.
PeopleList = {}
PeopleList.__index = PeopleList

local MOST, EMPTY_HEIGHT = 4, 58

-- Numbers of the server's FriendState.
local texts = { [1] = "person_here", [2] = "person_playing" }
local FREE = 1

local FREE_COLOUR, BUSY_COLOUR = Colour.Parse("A9DC95"), Colour.Parse("C2AD93")
local FREE_RING, BUSY_RING = Colour.Parse("8FD07C"), Colour.Parse("8A7463")

-- nobody: shown in the list's place while the player is alone.
function PeopleList.new(node, nobody)
    return setmetatable({ node = node, nobody = nobody, content = node:Child("list/content"), rows = {} }, PeopleList)
end

function PeopleList:show()
    for _, row in ipairs(self.rows) do row:Destroy() end
    self.rows = {}
    for _, person in ipairs(User.people) do table.insert(self.rows, self:add(person)) end

    local count = #self.rows
    self.node:SetActive(count > 0)
    self.nobody:SetActive(count == 0)
    self.node:Child("head/count"):Get(TextMulti).Content = tostring(count)
    local row = self.content:Child("person").Rect
    self.node.Rect.Size = Vector2(self.node.Rect.Size.X, EMPTY_HEIGHT + math.min(count, MOST) * row.Size.Y)
end

function PeopleList:add(person)
    local row = self.content:Child("person"):Copy(self.content)
    local widgets, isFree, seat = row:Get(PanelBindle), person.state == FREE, MyTable.find(person.uid)
    local hasAgreed = seat and MyTable.hasAgreed(seat)
    widgets.nameText:Get(TextMulti).Content = person.name
    local state = widgets.statesText:Get(TextMulti)
    state.Content, state.Colour = Texts.of(hasAgreed and isFree and "person_seated" or texts[person.state]), isFree and FREE_COLOUR or BUSY_COLOUR
    widgets.userIcon:Child("ring"):Get(Image).Colour = isFree and FREE_RING or BUSY_RING
    Pictures.showHead(widgets.userIcon, person.icon)

    widgets.inviteButton:SetActive(isFree and not seat and not MyTable.isGuest())
    row:Child("invited"):SetActive(seat ~= nil and not hasAgreed)
    UIEventListener.Get(widgets.inviteButton).onClick = function() MyTable.invite(person) end
    row:SetActive(true)
    return row
end
