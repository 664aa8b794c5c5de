-- What the player has set on this device.
Settings = {}

local LANGUAGE, MUSIC, EFFECTS = "LanguageType", "MusicVolume", "EffectVolume"

-- A volume from 0 to 1. Full until the player has changed it.
local function volumeOf(key)
    return tonumber(LuaCallCS.getLocalString(key)) or 1
end

function Settings.setVolumes(music, effects)
    LuaCallCS.saveLocalString(MUSIC, tostring(music))
    LuaCallCS.saveLocalString(EFFECTS, tostring(effects))
    LuaCallCS.dispatchEventToCs("setGameVolume", nil)
end

function GetGameMusicVolum()
    return volumeOf(MUSIC)
end

function GetSoundEffectVolum()
    return volumeOf(EFFECTS)
end

function Settings.setLanguage(language)
    LuaCallCS.saveLocalString(LANGUAGE, tostring(language))
    LuaCallCS.dispatchEventToCs("ChangeLanguage", language)
    Events.raise("languageChanged")
end

-- The language by its number: "1" simplified Chinese, "2" traditional Chinese, "4" English. That of the device at first.
function GetCurrentLanguage()
    local stored = LuaCallCS.getLocalString(LANGUAGE)
    return stored ~= "" and stored or tostring(LuaCallCS.GetSystemLanguage())
end
