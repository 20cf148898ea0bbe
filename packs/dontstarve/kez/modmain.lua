local net = GLOBAL.TheNet

if not net:GetIsServer() then
    print("[kez] client instance, helper idle")
    return
end

local Discovery = require("kez/discovery")
local Events = require("kez/events")

Discovery.announce = GetModConfigData("announce") ~= false

-- The engine calls this for every chat line. It must be set on GLOBAL, or the game uses its own function.
local say = GLOBAL.Networking_Say
GLOBAL.Networking_Say = function(guid, userid, name, prefab, message, colour, whisper, isemote, vanity)
    if not isemote then GLOBAL.pcall(Events.OnChat, guid, userid, name, prefab, message, whisper) end
    return say(guid, userid, name, prefab, message, colour, whisper, isemote, vanity)
end

-- Add the component now, because the world loads its save right after this.
for _, prefab in ipairs({ "forest", "cave" }) do
    AddPrefabPostInit(prefab, function(world)
        if world.ismastersim then world:AddComponent("kezbag") end
    end)
end

AddSimPostInit(function()
    local world = GLOBAL.TheWorld
    if not world.ismastersim then
        print("[kez] not the master sim, helper idle")
        return
    end
    print("[kez] helper active, probing discovery ports 27424-27428")
    -- Static tasks also run while the game is paused. Otherwise the world would look closed.
    world:DoStaticPeriodicTask(Discovery.HEARTBEAT_S, Discovery.Beat, 1)
end)
