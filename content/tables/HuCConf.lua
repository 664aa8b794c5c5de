-- Which windows are never seen together, by the ids that their templates give to "MutexBindler". The one that opens
-- hides the other until it closes. The first row and the first column are the ids; 1 means that they exclude each other.
local SETTINGS, PASSWORD = 1, 2
return {
    { 0, SETTINGS, PASSWORD },
    { SETTINGS, 0, 1 },
    { PASSWORD, 1, 0 },
}
