return {
    click = { id = "click", url = "sound/click.ogg" },
    panel_open = { id = "panel_open", url = "sound/panel_open.ogg" },
}
