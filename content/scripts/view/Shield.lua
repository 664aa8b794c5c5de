-- Takes all presses while something is on its way that will lie over the screen.
Shield = {}

local raised = 0

local function show()
    -- A scene that shows only figures has none.
    local canvas = LuaCallCS.getMainCanvas()
    if canvas then canvas.Object:Child("Shield"):SetActive(raised > 0) end
end

-- The one of the game before a restart may still be up.
function Shield.start()
    show()
end

function Shield.raise()
    raised = raised + 1
    show()
end

function Shield.lower()
    raised = raised - 1
    show()
end
