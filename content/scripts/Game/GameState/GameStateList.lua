-- The states of the game by their names, for the program.
GameStateList = {}
