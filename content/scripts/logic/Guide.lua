-- The guided match, as the program asks about it: whether it runs, whether the player may only do what a step asks for, and
-- the hero and cell of a step that places one.
Guide = { isRunning = false, isStrict = false, drag = nil, isRaising = false }

function GetIsFightGuiding()
    return Guide.isRunning
end

function GetIsFightGuidingLimit()
    return Guide.isStrict
end

function GetIsDragRoleGuiding()
    return Guide.drag ~= nil
end

-- A table with "endGridIndex".
function GetDragRoleGuideData()
    return Guide.drag
end

function GetIsUpgradeRoleGuiding()
    return Guide.isRaising
end
