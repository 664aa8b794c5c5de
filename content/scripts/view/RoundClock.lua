-- When the running part of the round ends.
RoundClock = { endsAt = 0, seconds = 1 }

function RoundClock:onRound(round)
    self.seconds = math.max(round.continueTime, 1)
    self.endsAt = Time.Now + round.continueTime
end

-- In seconds.
function RoundClock.left()
    return math.max(RoundClock.endsAt - Time.Now, 0)
end

Events.add("roundMessageChangedNotify", RoundClock, RoundClock.onRound)
