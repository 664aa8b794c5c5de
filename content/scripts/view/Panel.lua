-- Base of all panels. A panel is a template with a record of its widgets, and a file that fills it:
--
--     Mail = Panel.new("ui/MailPanel")
--     function Mail:onOpen(widgets, data)  -- once for each opening, when the template is there
--         self:onClick(widgets.btnClose, self.close)
--     end
--     function Mail:show(widgets)          -- then, and each time that the language changes
--         widgets.title.Content = Texts.of("mail")
--     end
Panel = {}
Panel.__index = Panel

-- What panels are put on; the numbers are the program's.
Layer = { PANEL = 2, TIP = 3, BACK = 4, TOP = 5 }

local OPEN_SECONDS, CLOSE_SECONDS = 0.22, 0.14
local SMALL = 0.94

function Panel.new(template, layer)
    return setmetatable({ template = template, layer = layer or Layer.PANEL, cover = Cover.NONE, listeners = {}, record = PanelBindle }, Panel)
end

-- Those that are open.
local shown = {}

-- Another part of the game begins: closes all but one, and messages that go by themselves.
function Panel.closeOthers(panel)
    for other in pairs(shown) do
        if other ~= panel and other.layer ~= Layer.TOP then other:close() end
    end
end

-- Heirs fill these in.
function Panel:onOpen(widgets, data) end
function Panel:onClose() end
function Panel:show(widgets) end
-- It couldn't be opened, and is gone again: a way on for a player who would wait for it.
function Panel:onFailed() end

-- Other assets to load with the panel: what it shows at first, and the windows that it opens.
function Panel:needs() return {} end

-- Opens the panel, or shows it again with other data.
function Panel:open(data)
    self.data, self.isWanted = data, true
    if self.widgets then
        Guard.run(self.template, self.show, self, self.widgets)
    elseif not self.isLoading and not Guard.run(self.template, self.load, self) then
        self:fail()
    end
end

-- Until the panel is there, nobody presses what it will cover.
function Panel:load()
    local wanted = { self.template, table.unpack(self:needs()) }
    self.isLoading = true
    Shield.raise()
    Load.all(wanted, Priority.ASKED, self.cover, function()
        self.isLoading = false
        Shield.lower()
        self:create()
    end)
end

-- Comes to its end whatever fails in it: a panel that stays takes the clicks of all others.
function Panel:close()
    self.isWanted = false
    local node = self.node
    if not node then return end

    self:stopListening()
    Guard.run(self.template, self.onClose, self)
    if not Guard.run(self.template, self.disappear, self, node) then node:Destroy() end
    self.node, self.widgets, shown[self] = nil, nil, nil
end

-- Closes it at once: what comes next is there already, and in a fade both would be seen.
function Panel:vanish()
    if self.node then self.node:SetActive(false) end
    self:close()
end

-- Calls a method when the player clicks a node.
function Panel:onClick(node, method, argument)
    UIEventListener.Get(node).onClick = function() method(self, argument) end
end

-- Calls a method for each event of a type, as long as the panel is open.
function Panel:onEvent(type, method)
    table.insert(self.listeners, { type = type, method = method })
    Events.add(type, self, method)
end

-- ---- How a panel comes and goes ----

function Panel:create()
    local template = LuaCallCS.getAssetsById(self.template)
    if self.node or not self.isWanted or not template then return end
    if not Guard.run(self.template, self.fill, self, template) then self:fail() end
end

function Panel:fill(template)
    self.node = template:Create(LuaCallCS.getUIRootByType(self.layer))
    self.widgets = self.node:Get(self.record)
    shown[self] = true
    self:onOpen(self.widgets, self.data)
    self:show(self.widgets)
    self:onEvent("languageChanged", function() self:show(self.widgets) end)
    -- Only now: should this one fail, they are still there.
    if self.isAlone then Panel.closeOthers(self) end
    self:appear(self.node)
end

-- Takes away what there is of a panel that couldn't be opened.
function Panel:fail()
    if self.isLoading then Shield.lower() end
    self.isWanted, self.isLoading = false, false
    self:stopListening()
    if self.node then
        -- Ends what the panel had begun. That it misses the rest is no second fault.
        pcall(self.onClose, self)
        self.node:Destroy()
    end
    self.node, self.widgets, shown[self] = nil, nil, nil
    Guard.run(self.template, self.onFailed, self)
end

function Panel:stopListening()
    for _, listener in ipairs(self.listeners) do Events.remove(listener.type, self, listener.method) end
    self.listeners = {}
end

-- A window, which has a child "window", grows a little and makes a sound; all else only fades in.
function Panel:appear(node)
    local group = node:Get(CanvasGroup) or node:Add(CanvasGroup)
    group.Alpha = 0
    -- From the next frame on: in this one the picture of what lies behind is taken.
    Tweens.After(node, 0, function()
        Motion.fadeIn(node, OPEN_SECONDS):OnComplete(function() if self.node == node then self:replaceOthers(node, true) end end)
    end)

    local behind = node:Child("behind")
    if behind then self:blurBehind(behind:Get(RawImage)) end

    local window = node:Child("window")
    if not window then return end
    Sound.play("panel_open")
    window.Transform.LocalScale = Vector3(SMALL, SMALL, 1)
    Tweens.Scale(window.Transform, Vector3(1, 1, 1), OPEN_SECONDS)
end

-- Gives the window a blurred picture of all that it covers. It isn't to be seen itself yet.
function Panel:blurBehind(image)
    local blur = BindlerCommon.instance.uiRoot.UICamera.Object:Get(UIGaussianBlurLayer)
    blur.rImg = image
    blur:startRender()
end

-- Panels that exclude each other cross over: the one below goes when it is covered, and is there again before this one fades.
function Panel:replaceOthers(node, isCovering)
    local turn = node:Get(MutexBindler)
    if turn then turn.Enabled = isCovering end
end

function Panel:disappear(node)
    self:replaceOthers(node, false)
    local group = node:Get(CanvasGroup)
    group.BlocksRays = false
    if node:Child("window") then Sound.play("panel_close") end
    Tweens.Value(node, group.Alpha, 0, CLOSE_SECONDS, function(alpha) group.Alpha = alpha end)
        :OnComplete(function()
            node:Destroy()
            -- The nodes that scripts knew are large, but Lua sees only small handles: by itself it would keep them for long.
            collectgarbage()
        end)
end
