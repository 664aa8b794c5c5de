-- Texts in the player's language.
Texts = {}

local columns = { "CN", "TW", "HK", "EN" }

-- The text of an id, with values for "{0}", "{1}" and so on; the id itself when there is none, so that it is noticed.
function Texts.of(id, ...)
    local text, values = LuaGetLanguageText(id) or id, { ... }
    return (text:gsub("{(%d)}", function(place) return tostring(values[place + 1]) end))
end

-- A whole number with a comma after each three digits.
function Texts.number(value)
    local digits = tostring(value):reverse():gsub("(%d%d%d)", "%1,"):reverse()
    return (digits:gsub("^,", ""))
end

-- The text of an id; nil for an unknown one.
function LuaGetLanguageText(id)
    local row = GetConfData("LanguageConf")[id]
    return row and row[columns[tonumber(GetCurrentLanguage())]]
end

-- The text for the player out of one for each language, as a service sends them: the English one if the player's is missing.
function Texts.choose(texts)
    return tostring(texts[columns[tonumber(GetCurrentLanguage())]] or texts.EN or "")
end
