-- The sound of each kind of button.
return {
    { type = 1, id = 5001021 }, -- any
    { type = 2, id = 5001031 }, -- leads into a game
    { type = 3, id = 5001061 }, -- turns to another tab
    { type = 4, id = 5001041 }, -- deletes
}
