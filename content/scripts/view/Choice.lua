-- Buttons of which one is chosen: it is green and looks pressed.
Choice = {}

function Choice.show(button, isChosen)
    button:Get(GameButton).select = isChosen
    for _, name in ipairs { "label", "sign" } do
        local node = button:Child(name)
        if node then node:Get(Graphic).Colour = isChosen and Colours.CREAM or Colours.DARK_WOOD end
    end
end
