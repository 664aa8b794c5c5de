-- Texts in the player's language.
Texts = {}

local SECONDS_OF_DAY = 24 * 60 * 60

-- The text of an id, with values for "{0}", "{1}" and so on; the id itself when there is none, so that it is noticed.
function Texts.of(id, ...)
    local text, values = LuaGetLanguageText(id) or id, { ... }
    return (text:gsub("{(%d)}", function(place) return tostring(values[place + 1]) end))
end

-- The first line of a text, and the others.
function Texts.split(text)
    local first, others = text:match("^(.-)\n(.*)$")
    return first or text, others or ""
end

-- Points won or lost, with their sign.
function Texts.gain(points)
    return points > 0 and "+" .. points or points < 0 and "−" .. -points or "0"
end

-- When something was, from the server's seconds: today with the hour, this week by the day's name.
function Texts.time(seconds)
    local today = os.date("*t")
    today.hour, today.min, today.sec = 0, 0, 0
    local days = math.ceil((os.time(today) - seconds) / SECONDS_OF_DAY)
    if days <= 0 then return Texts.of("time_today", os.date("%H:%M", seconds)) end
    if days == 1 then return Texts.of("time_yesterday") end
    if days < 7 then return Texts.of("time_day_" .. os.date("%w", seconds)) end
    return os.date("%Y-%m-%d", seconds)
end

-- The text of an id; nil for an unknown one.
function LuaGetLanguageText(id)
    local row = GetConfData("LanguageConf")[id]
    return row and Texts.choose(row)
end

-- The text for the player out of one for each language, by their prefixes: the English one if the player's is missing.
function Texts.choose(texts)
    local language = GetConfData("LanguageMenuConf")[tonumber(GetCurrentLanguage())]
    return tostring(language and texts[language.prefix:upper()] or texts.EN or "")
end

-- Why the server refused something; an unknown code says so itself.
function LuaGetErrorCodeText(code)
    local row = GetConfData("ErrorCodeConf")[code]
    return row and Texts.choose(row) or Texts.of("unknown_error", code)
end

-- For the program: the row of a message, with its text for each language.
function GetMessageObj(code)
    return GetConfData("ErrorCodeConf")[code]
end
