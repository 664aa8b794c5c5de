-- The first script. It loads the others and defines the globals that the program calls by itself.
require "common.Tables"
require "logic.Events"
require "logic.Settings"
require "logic.Texts"
require "logic.Fight"

-- Once, when all scripts can be used.
function Main()
end

-- Each frame, after the program's own work.
function Update()
end

-- Each frame, when everything has moved.
function LateUpdate()
end

-- Every fiftieth of a second of game time.
function FixedUpdate()
end

-- Once, before the scripts end.
function onRemove()
end
