-- The first script. It loads the others and defines the globals that the program calls by itself.
require "common.Tables"
require "logic.Guard"
require "logic.Stage"
require "logic.Sound"
require "logic.Effects"
require "logic.Events"
require "logic.Load"
require "logic.Settings"
require "logic.Texts"
require "logic.Servers"
require "logic.Link"
require "logic.User"
require "logic.MyTable"
require "logic.Heroes"
require "logic.Cells"
require "logic.Leagues"
require "logic.Match"
require "logic.Store"
require "logic.Lineup"
require "logic.Bench"
require "logic.Bids"
require "logic.Fetters"
require "logic.Equipment"
require "logic.Damage"
require "logic.HeroValues"
require "logic.LostFight"
require "logic.GuideServer"
require "logic.GuideSteps"
require "logic.Guide"
require "logic.Fight"
require "view.Colours"
require "view.Shield"
require "view.Panel"
require "view.Motion"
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
require "view.EntryPanel"
require "view.RoundClock"
require "view.Hint"
require "view.HeroTag"
require "view.StoreCards"
require "view.Purse"
require "view.HealthBar"
require "view.PlayersList"
require "view.FetterSheet"
require "view.FetterList"
require "view.HeldPiece"
require "view.EquipmentList"
require "view.FoundPiece"
require "view.DamageList"
require "view.RivalsBar"
require "view.WatchedTable"
require "view.HeroCard"
require "view.FightNumbers"
require "view.Rage"
require "view.MatchPanel"
require "view.BidTag"
require "view.BidPanel"
require "view.FightEndPanel"
require "view.PaperBits"
require "view.ResultPanel"
require "view.SurrenderPanel"
require "view.QuitPanel"
require "view.GuideFigures"
require "view.GuideHand"
require "view.GuideThings"
require "view.GuideSkipPanel"
require "view.GuidePanel"
require "view.FirstHints"

local Game = {}

local FLAG_SECONDS = 1.4

-- Once, when all scripts can be used.
function Main()
    Events.add("initLocalLanguage", Game, Settings.apply)
    Events.add("loadLoginScene", Game, Game.openLogin)
    Events.add("loginSuccessed", Game, Game.openHall)
    Events.add("signOut", Game, Game.signOut)
    Events.add("matchBegan", Game, Game.enterMatch)
    Events.add("matchEnded", Game, Game.showResult)
    Events.add("matchLeft", Game, Game.openHall)
    Events.add("hallWanted", Game, Game.openHall)
    Shield.start()
    User.start()
    MyTable.start()
    for _, part in ipairs { Match, Store, Lineup, Bids, Fetters, Equipment, Damage } do part.start() end
end

function Game:openLogin()
    HallPanel:close()
    LoginPanel:open()
end

function Game:openHall()
    if not MyTable.isGoingOn then HallPanel:open() end
end

function Game:enterMatch()
    EntryPanel:open()
end

function Game:showResult(result)
    if Match.whiteFlag ~= User.info.uid then return ResultPanel:open(result) end
    -- First the white flag.
    Tweens.After(MatchPanel.node, FLAG_SECONDS, function() ResultPanel:open(result) end)
end

-- Starts the whole game anew, so that nothing of one account is left for the next.
function Game:signOut()
    LuaCallCS.dispatchEventToCs("restartGame")
end

-- The program wants the hall to be open.
function InitMainCityPanel()
    Game:openHall()
end

-- The player has pressed the window's own button. False: there is a question first. Who presses it again means it.
function MayQuit()
    if not QuitPanel.isDue() or QuitPanel.isWanted then return true end
    QuitPanel:open()
    return false
end

-- The player has chosen from one of the program's lists.
function OnCsChangeOption(index, text)
    Events.raise("optionChosen", { index = index, text = text })
end

-- The player has written into one of the program's fields.
function OnInputEnd(text)
    Events.raise("textWritten", text)
end

-- Each frame, after the program's own work.
function Update()
    GuideSteps.goOn(Time.FrameSeconds)
    GuidePanel:step(Time.FrameSeconds)
    Toast:step(Time.FrameSeconds)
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
