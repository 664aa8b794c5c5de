-- The news: what the program was told to announce, or else the latest of the game itself.
AnnouncerPanel = Panel.new("ui/AnnouncerPanel", Layer.TIP)

local STORED = "newsRead"

local function latest()
    return GetConfData("NoticeConf")[1].title
end

-- Whether there is news that the player hasn't opened yet.
function AnnouncerPanel.hasNews()
    return LuaCallCS.getLocalString(STORED) ~= latest()
end

-- notice: an AnnouncerNoticeData
function showAnnouncer(notice)
    if notice.string_notice ~= "" then AnnouncerPanel:open(notice.string_notice) end
end

function AnnouncerPanel:onOpen(widgets)
    self:onClick(widgets.yesBtn, self.close)
    self:onClick(widgets.Object, self.close)
end

function AnnouncerPanel:show(widgets)
    for _, item in ipairs(self.items or {}) do item:Destroy() end
    self.items = {}
    if self.data then
        self:add(widgets, "", self.data)
        return
    end

    LuaCallCS.saveLocalString(STORED, latest())
    for _, notice in ipairs(GetConfData("NoticeConf")) do self:add(widgets, Texts.of(notice.title), Texts.of(notice.text)) end
end

function AnnouncerPanel:onClose()
    self.items = nil
end

function AnnouncerPanel:add(widgets, title, text)
    local item = widgets.announcerItem:Copy(widgets.announcerCon)
    item:Child("title"):Get(TextMulti).Content = title
    item:Child("text"):Get(TextMulti).Content = text
    item:SetActive(true)
    table.insert(self.items, item)
end
