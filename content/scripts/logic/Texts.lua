-- Texts in the player's language.
local columns = { "CN", "TW", "HK", "EN" }

-- The text of an id; nil for an unknown one.
function LuaGetLanguageText(id)
    local row = GetConfData("LanguageConf")[id]
    return row and row[columns[tonumber(GetCurrentLanguage())]]
end
