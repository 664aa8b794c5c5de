-- A row of buttons, one for each language. Their nodes are called by the languages' numbers.
LanguageChoice = {}

local CHOSEN, OTHER = Colour.Parse("FFF3DC"), Colour.Parse("4A2C1C")

function LanguageChoice.show(row)
    local current = tonumber(GetCurrentLanguage())
    for id, menu in pairs(GetConfData("LanguageMenuConf")) do
        local node = row:Child(tostring(id))
        if node then
            local item = node:Get(PanelBindle)
            item.languageName.Content = menu.describe
            item.languageName.Colour = id == current and CHOSEN or OTHER
            item.select:SetActive(id == current)
            UIEventListener.Get(node).onClick = function() Settings.setLanguage(id) end
        end
    end
end
