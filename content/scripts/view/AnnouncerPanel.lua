-- The news: what the server announces, then the latest of the game itself.
AnnouncerPanel = Panel.new("ui/AnnouncerPanel", Layer.TIP)

local json = require "cjson"

local STORED, STORED_SERVER = "newsRead", "serverNewsRead"

-- What the server announces: a list of { title, text }. Each is a table with a text for every language, or the id of one of ours.
local announced = {}

local function latest()
    return GetConfData("NoticeConf")[1].title
end

local function latestOfServer()
    local title = announced[1] and announced[1].title or ""
    return tostring(type(title) == "table" and title.EN or title)
end

local function isText(value)
    return type(value) == "table" or type(value) == "string"
end

local function textOf(text)
    return type(text) == "table" and Texts.choose(text) or Texts.of(text)
end

-- What isn't news is left out: the text comes from a service.
local function read(text)
    local news = {}
    local isRead, notices = pcall(json.decode, text)
    for _, notice in ipairs(isRead and type(notices) == "table" and notices or {}) do
        if type(notice) == "table" and isText(notice.title) and isText(notice.text) then
            table.insert(news, notice)
        end
    end
    return news
end

-- Whether there is news that the player hasn't opened yet.
function AnnouncerPanel.hasNews()
    return LuaCallCS.getLocalString(STORED) ~= latest()
        or #announced > 0 and LuaCallCS.getLocalString(STORED_SERVER) ~= latestOfServer()
end

-- notice: an AnnouncerNoticeData. One that comes by itself doesn't open the panel: the button tells of it.
function showAnnouncer(notice)
    announced = read(notice.string_notice)
    Events.raise("newsChanged")
end

function AnnouncerPanel:askServer()
    LuaCallCS.dispatchEventToCs("autoGetAnnouncer")
end

Events.add("loginSuccessed", AnnouncerPanel, AnnouncerPanel.askServer)

function AnnouncerPanel:onOpen(widgets)
    self:onClick(widgets.yesBtn, self.close)
    LuaCallCS.dispatchEventToCs("getAnnouncer")
end

function AnnouncerPanel:show(widgets)
    for _, item in ipairs(self.items or {}) do item:Destroy() end
    self.items = {}
    for _, notice in ipairs(announced) do self:add(widgets, textOf(notice.title), textOf(notice.text)) end
    for _, notice in ipairs(GetConfData("NoticeConf")) do self:add(widgets, Texts.of(notice.title), Texts.of(notice.text)) end

    LuaCallCS.saveLocalString(STORED, latest())
    LuaCallCS.saveLocalString(STORED_SERVER, latestOfServer())
    Events.raise("newsChanged")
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
