-- The colours that many things share. One that belongs to a single thing stands there.
Colours = {
    -- On paper.
    INK = Colour.Parse("33201A"),
    PALE_INK = Colour.Parse("7A5A42"),
    WON = Colour.Parse("2F7D3C"),
    LOST = Colour.Parse("B5392E"),
    BLUE_INK = Colour.Parse("2F62B8"),
    -- On wood and felt.
    CREAM = Colour.Parse("FFF3DC"),
    DIM_CREAM = Colour.Parse("D9BF96"),
    -- On brass.
    DARK_WOOD = Colour.Parse("4A2C1C"),

    LIGHT_WOOD = Colour.Parse("8F5A2C"),
    BRASS_RING = Colour.Parse("C9A05A"),
    WARNING = Colour.Parse("E4573F"),
    -- Copper, silver and gold, for one to three stars.
    STARS = { Colour.Parse("D98A55"), Colour.Parse("E6ECF5"), Colour.Parse("FFCF45") },
}

-- For points won or lost, on paper.
function Colours.ofGain(points)
    return points > 0 and Colours.WON or points < 0 and Colours.LOST or Colours.PALE_INK
end

-- A part of a label in a colour of its own.
function Colours.tag(colour, text)
    local function byte(part) return math.floor(part * 255 + 0.5) end
    return ("<color=#%02X%02X%02X>%s</color>"):format(byte(colour.R), byte(colour.G), byte(colour.B), text)
end
