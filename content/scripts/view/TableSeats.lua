-- The eight seats of the player's table, and the choice of how strong the others are there.
TableSeats = {}
TableSeats.__index = TableSeats

local SEATS, TABLES = GetConfData("MatchRules").players, #GetConfData("MatchRules").tables

local MINE, GUEST, REGULAR = Colour.Parse("B9D6FF"), Colour.Parse("F0CC7C"), Colours.DIM_CREAM
local MY_RING, OTHER_RING = Colour.Parse("7DB4FF"), Colour.Parse("B98A4C")
local OFFLINE = 0.45

function TableSeats.new(node)
    local self = setmetatable({ node = node }, TableSeats)
    for number = 1, TABLES do
        UIEventListener.Get(self:choice(number)).onClick = function() MyTable.choose(number) end
    end
    return self
end

function TableSeats:choice(number)
    return self.node:Child("tables/" .. number)
end

function TableSeats:show()
    local place = 1
    local function seat(name, icon, colour, isAsked, isOffline)
        if place > SEATS then return end
        local node = self.node:Child("seats/" .. place)
        local widgets = node:Get(PanelBindle)
        node:Get(CanvasGroup).Alpha = isOffline and OFFLINE or 1
        widgets.txtName.Content, widgets.txtName.Colour = name, colour
        widgets.userIcon:SetActive(not isAsked)
        widgets.noReady:SetActive(isAsked)
        widgets.userIcon:Child("ring"):Get(Image).Colour = colour == MINE and MY_RING or OTHER_RING
        Pictures.showHead(widgets.userIcon, icon)
        place = place + 1
    end

    if #MyTable.people == 0 then seat(Texts.of("hall_you"), User.info.headIcon, MINE, false) end
    for _, person in ipairs(MyTable.people) do
        if User.isMe(person.useID) then
            seat(Texts.of("hall_you"), person.icon, MINE, false)
        else
            seat(person.name, person.icon, GUEST, not MyTable.hasAgreed(person), not person.isOnline)
        end
    end
    -- Computers take the seats that are left.
    for _, regular in ipairs(GetConfData("MatchRules").computers) do seat(regular.name, regular.icon, REGULAR, false) end

    for number = 1, TABLES do
        local choice = self:choice(number)
        local button = choice:Get(GameButton)
        button.IsInteractable = MyTable.canChoose()
        button.enable = MyTable.canChoose()
        Choice.show(choice, number == MyTable.number)
    end
    self.node:Child("about"):Get(TextMulti).Content = MyTable.isSeeking and Texts.of("table_seeking")
        or MyTable.isGuest() and Texts.of("table_guest", MyTable.people[1].name)
        or MyTable.isWaiting() and Texts.of("error_InMatch") or Texts.of("table_about_" .. MyTable.number)
end
