return {
    [5001021] = { id = 5001021, audioName = "click", chanel = 2, maxVolume = 60 },
    [5001031] = { id = 5001031, audioName = "panel_open", chanel = 2, maxVolume = 50 },
}
