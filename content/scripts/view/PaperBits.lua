-- Bits of coloured paper that rain over a panel for a while.
PaperBits = {}

local COUNT, SECONDS, LONGEST_DELAY = 46, 3, 1.4
local WIDTH, HEIGHT, SWAY = 1280, 860, 26
local COLOURS = {
    Colour.Parse("E2574B"), Colour.Parse("4F8DEB"), Colours.STARS[3], Colour.Parse("62CD5C"), Colours.CREAM,
}

-- node: covers the panel, and has a "bit"
function PaperBits.rain(node)
    local example = node:Child("bit")
    for number = 1, COUNT do
        local bit = example:Copy(node)
        bit:Get(Image).Colour = COLOURS[number % #COLOURS + 1]
        PaperBits.drop(bit, (math.random() - 0.5) * WIDTH, math.random() * LONGEST_DELAY)
    end
end

function PaperBits.drop(bit, x, delay)
    local rect, turn, phase = bit.Rect, math.random(-540, 540), math.random() * 2 * math.pi
    rect.AnchoredPosition = Vector2(x, 0)
    bit:SetActive(true)
    Tweens.Value(bit, 0, 1, SECONDS, function(way)
        rect.AnchoredPosition = Vector2(x + SWAY * math.sin(phase + 7 * way), -HEIGHT * way)
        bit.Transform.LocalEulerAngles = Vector3(0, 0, turn * way)
    end):SetDelay(delay):SetEase(Ease.Linear):OnComplete(function() bit:Destroy() end)
end
