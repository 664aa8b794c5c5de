-- The first script. It loads the others and defines the globals that the program calls by itself.
require "common.Tables"
require "logic.Events"
require "logic.Settings"
require "logic.Texts"
require "logic.Servers"
require "logic.Fight"
require "view.Panel"
require "view.LanguageChoice"
require "view.Toast"
require "view.WaitingPanel"
require "view.AnnouncerPanel"
require "view.ServerPanel"
require "view.LoginPanel"

local Game = {}

-- Once, when all scripts can be used.
function Main()
    Events.add("initLocalLanguage", Game, Game.useLanguage)
    Events.add("loadLoginScene", Game, Game.openLogin)
end

function Game:useLanguage()
    LuaCallCS.dispatchEventToCs("ChangeLanguage", GetCurrentLanguage())
end

function Game:openLogin()
    LoginPanel:open()
end

-- Each frame, after the program's own work.
function Update()
end

-- Each frame, when everything has moved.
function LateUpdate()
end

-- Every fiftieth of a second of game time.
function FixedUpdate()
end

-- Once, before the scripts end.
function onRemove()
end
