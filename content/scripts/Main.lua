-- The first script. It loads the others and defines the globals that the program calls by itself.
require "common.Tables"
require "logic.Events"
require "logic.Load"
require "logic.Settings"
require "logic.Texts"
require "logic.Servers"
require "logic.Link"
require "logic.User"
require "logic.MyTable"
require "logic.Heroes"
require "logic.Leagues"
require "logic.Fight"
require "view.Shield"
require "view.Panel"
require "view.Pictures"
require "view.Choice"
require "view.LanguageChoice"
require "view.Toast"
require "view.WaitingPanel"
require "view.AnnouncerPanel"
require "view.ServerPanel"
require "view.LoginPanel"
require "view.PasswordPanel"
require "view.SettingsPanel"
require "view.PeopleList"
require "view.TableSeats"
require "view.HeroFigure"
require "view.HallHero"
require "view.BookPanel"
require "view.RecordPanel"
require "view.HelpPanel"
require "view.InvitePanel"
require "view.HallPanel"

local Game = {}

-- Once, when all scripts can be used.
function Main()
    Events.add("initLocalLanguage", Game, Settings.apply)
    Events.add("loadLoginScene", Game, Game.openLogin)
    Events.add("loginSuccessed", Game, Game.openHall)
    Events.add("signOut", Game, Game.signOut)
    Shield.start()
    User.start()
    MyTable.start()
end

function Game:openLogin()
    HallPanel:close()
    LoginPanel:open()
end

function Game:openHall()
    LuaCallCS.dispatchEventToCs("requestSDK", "goGameMainView")
    HallPanel:open()
end

-- Starts the whole game anew, so that nothing of one account is left for the next.
function Game:signOut()
    LuaCallCS.dispatchEventToCs("restartGame")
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
