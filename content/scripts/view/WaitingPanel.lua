-- Keeps the player from pressing anything while the server is asked, and says so when that takes longer.
WaitingPanel = Panel.new("ui/WaitingPanel", Layer.TOP)

local QUIET_SECONDS, TURN_SECONDS = 0.5, 1.2

function showConnecting()
    WaitingPanel:open()
end

function hideConnecting()
    WaitingPanel:close()
end

function WaitingPanel:onOpen(widgets)
    local tips = widgets.tipsPanel
    tips:SetActive(false)
    Tweens.After(tips, QUIET_SECONDS, function() tips:SetActive(true) end)

    local wheel = tips:Child("wheel").Transform
    Tweens.Value(tips, 0, -360, TURN_SECONDS, function(angle) wheel.LocalEulerAngles = Vector3(0, 0, angle) end)
        :SetEase(Ease.Linear)
        :SetLoops(-1)
end
