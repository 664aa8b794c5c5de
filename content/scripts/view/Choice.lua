-- Buttons of which one is chosen: it is green and looks pressed.
Choice = {}

local CHOSEN, OTHER = Colour.Parse("FFF3DC"), Colour.Parse("4A2C1C")

function Choice.show(button, isChosen)
    button:Child("chosen"):SetActive(isChosen)
    for _, name in ipairs { "label", "sign" } do
        local node = button:Child(name)
        if node then node:Get(Graphic).Colour = isChosen and CHOSEN or OTHER end
    end
end
