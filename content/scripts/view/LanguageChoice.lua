-- A row of buttons, one for each language. Their nodes are called by the languages' numbers.
LanguageChoice = {}

function LanguageChoice.show(row)
    local current = tonumber(GetCurrentLanguage())
    for id, menu in pairs(GetConfData("LanguageMenuConf")) do
        local button = row:Child(tostring(id))
        if button then
            button:Get(PanelBindle).languageName.Content = menu.describe
            Choice.show(button, id == current)
            UIEventListener.Get(button).onClick = function() Settings.setLanguage(id) end
        end
    end
end
