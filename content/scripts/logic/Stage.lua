-- The parts of a round, in their order.
Stage = {
    OPENING = ERoundStage.INITREADYSTAGE,
    -- Heroes are bought and placed.
    PREPARE = ERoundStage.FIGHTREADYSTAGE,
    -- The armies come to each other.
    MEET = ERoundStage.FIGHTBUFFERSTAGE,
    FIGHT = ERoundStage.FIGHTINGSTAGE,
    FIGHT_END = ERoundStage.FIGHTENDSTAGE,
    -- Heroes are on offer; then they can be bid for; then it is seen who gets them.
    BID_READY = ERoundStage.BIDREADYSTAGE,
    BIDDING = ERoundStage.BIDINGSTAGE,
    BID_END = ERoundStage.BIDENDSTAGE,
}

-- The part that runs: the opening as long as there is no round.
function Stage.now()
    local round = LuaCallCS.getCurrentRoundData()
    return round and round.stageValue or Stage.OPENING
end
