-- Allows only documented names: using a name that isn't in names.lua is an error. The mod's own
-- fields and events start with "kez".
local names = require("names")

local Guarded = {}

--- Adds behaviour to an object of the game, and an error for every name that isn't listed for it.
function Guarded.object(what, listed, behaviour, object)
    local fields, methods = {}, {}
    for word in listed:gmatch("([%w_]+)%(") do methods[word] = true end
    for word in listed:gsub("[%w_]+%b()", ""):gmatch("[%w_]+") do fields[word] = true end
    return setmetatable(object or {}, {
        __index = function(_, key)
            if behaviour[key] ~= nil then return behaviour[key] end
            if fields[key] or key == "inst" or tostring(key):find("^kez") then return nil end
            if methods[key] then error(what .. " has " .. key .. ", but the stand-in doesn't play it yet", 2) end
            error(what .. " has no " .. tostring(key), 2)
        end,
    })
end

function Guarded.event(event)
    if not names.events[event] and not event:find("^kez") then
        error("the game never raises the event " .. event, 3)
    end
end

return Guarded
