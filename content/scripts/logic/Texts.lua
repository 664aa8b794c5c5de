-- Texts in the player's language.
Texts = {}

local columns = { "CN", "TW", "HK", "EN" }

-- The text of an id; the id itself when there is none, so that it is noticed.
function Texts.of(id)
    return LuaGetLanguageText(id) or id
end

-- The text of an id; nil for an unknown one.
function LuaGetLanguageText(id)
    local row = GetConfData("LanguageConf")[id]
    return row and row[columns[tonumber(GetCurrentLanguage())]]
end
