-- The sound of each kind of button.
return {
    [1] = { type = 1, id = 5001021 },
}
