-- A row of buttons, one for each language: copies of the row's "language", which are called by the languages' numbers.
LanguageChoice = {}

local function add(row, id, menu)
    local button = row:Child("language"):Copy(row)
    button.Name = tostring(id)
    button:Get(PanelBindle).languageName.Content = menu.describe
    local sign = button:Child("sign")
    if sign then sign:Get(Text).Content = menu.icon end
    UIEventListener.Get(button).onClick = function() Settings.setLanguage(id) end
    button:SetActive(true)
    return button
end

function LanguageChoice.show(row)
    local current = tonumber(GetCurrentLanguage())
    for id, menu in ipairs(GetConfData("LanguageMenuConf")) do
        if menu.isActive == 1 then Choice.show(row:Child(tostring(id)) or add(row, id, menu), id == current) end
    end
end
