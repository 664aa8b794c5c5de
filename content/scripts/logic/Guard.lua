-- Ends one broken callback with a line in the log, so that what comes after it goes on.
Guard = {}

-- Calls with the arguments given. Tells whether it went well.
function Guard.run(during, call, ...)
    local isWell, problem = xpcall(call, debug.traceback, ...)
    if not isWell then Util.LogError(during .. ": " .. tostring(problem)) end
    return isWell
end
