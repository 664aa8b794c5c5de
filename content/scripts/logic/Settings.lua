-- What the player has set on this device.
Settings = {}

local LANGUAGE = "LanguageType"

-- Everything but the language: the name that it is stored by, and what it is until the player changes it.
-- Volumes go from 0 to 1.
local settings = {
    music = { key = "MusicVolume", first = 0.6 },
    effects = { key = "EffectVolume", first = 0.8 },
    isFinest = { key = "FinestPicture", first = true },
    sortsBench = { key = "WaitSort", first = false },
    walks = { key = "ChessMove", first = true },
    shakes = { key = "FightShake", first = true },
}

-- Levels of LuaCallCS.setGameQuality.
local SMOOTH, FINEST = 1, 2

-- Frames a second: twice as many where the machine keeps up. A steady pace looks better than a changing one.
local FAST, SLOW = 60, 30
-- Reports, one every few seconds: so many bad ones end the fast pace, and so many good ones begin it again. The
-- machine may have been busy with something else; each new try waits twice as long.
local BAD_REPORTS, FIRST_PATIENCE = 2, 10
local badReports, goodReports, patience = 0, 0, FIRST_PATIENCE

local function setPace(rate)
    Window.FrameRate, badReports, goodReports = rate, 0, 0
end

local function tryFast()
    setPace(FAST)
    patience = FIRST_PATIENCE
end

-- How many frames there were a second.
local function onFrameRate(_, frames)
    local isGood = tonumber(frames) >= Window.FrameRate * 0.8
    badReports = isGood and 0 or badReports + 1
    goodReports = isGood and goodReports + 1 or 0
    if Window.FrameRate == FAST and badReports == BAD_REPORTS then
        setPace(SLOW)
    elseif Window.FrameRate == SLOW and goodReports == patience then
        setPace(FAST)
        patience = 2 * patience
    end
end

Events.add("boardFPS", Settings, onFrameRate)

-- What has to happen at once when a setting changes.
local effects = {
    music = function() LuaCallCS.dispatchEventToCs("setGameVolume") end,
    effects = function() LuaCallCS.dispatchEventToCs("setGameVolume") end,
    walks = function(walks) LuaCallCS.dispatchEventToCs("setChessPlayerMoveState", walks) end,
    isFinest = function(isFinest)
        LuaCallCS.setGameQuality(isFinest and FINEST or SMOOTH)
        tryFast()
    end,
}

function Settings.get(name)
    local setting = settings[name]
    local stored = LuaCallCS.getLocalString(setting.key)
    if stored == "" then return setting.first end
    if type(setting.first) == "boolean" then return stored == "true" end
    return tonumber(stored)
end

function Settings.set(name, value)
    LuaCallCS.saveLocalString(settings[name].key, tostring(value))
    if effects[name] then effects[name](value) end
end

-- Brings the program in line with what was stored.
function Settings.apply()
    effects.isFinest(Settings.get("isFinest"))
    LuaCallCS.dispatchEventToCs("ChangeLanguage", GetCurrentLanguage())
end

function Settings.setLanguage(language)
    LuaCallCS.saveLocalString(LANGUAGE, tostring(language))
    LuaCallCS.dispatchEventToCs("ChangeLanguage", language)
    Events.raise("languageChanged")
end

-- ---- What the program asks ----

function GetGameMusicVolum()
    return Settings.get("music")
end

function GetSoundEffectVolum()
    return Settings.get("effects")
end

function GetCameraShakeState()
    return Settings.get("shakes")
end

function GetWaitSortState()
    return Settings.get("sortsBench")
end

-- The language by its number: "1" simplified Chinese, "2" traditional Chinese, "4" English. That of the device at first.
function GetCurrentLanguage()
    local stored = LuaCallCS.getLocalString(LANGUAGE)
    return stored ~= "" and stored or tostring(LuaCallCS.GetSystemLanguage())
end
