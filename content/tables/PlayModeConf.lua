-- The play modes. "triggerListIdScene" names the triggers that mean rage.
return {
    [1] = { gameMode = 10001, triggerListIdScene = { 1 } }, -- classic
    [2] = { gameMode = 20001, triggerListIdScene = { 1 } }, -- technology
}
