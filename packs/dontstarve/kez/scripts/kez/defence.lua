-- Stands by the players.
local Around = require("kez/around")

local RADIUS = 12
--- Who hit a player so lately is a threat, friendly or not.
local RECENT_S = 6
local HARMLESS = {
    "INLIMBO", "player", "companion", "wall", "structure", "shadowcreature", "shadow", "notarget", "noattack",
    "invisible", "playerghost", "FX", "NOCLICK",
}

local Defence = {}

local function threatens(inst, other)
    local player = other.components.combat and other.components.combat.target
    if not player or not player:IsValid() or not player:HasTag("player") or player:HasTag("kez_companion") then
        return false
    end
    local combat = player.components.combat
    local hasHit = combat.lastattacker == other and GetTime() - (combat.lastwasattackedtime or 0) < RECENT_S
    return Around.IsAlive(other) and (other:HasTag("hostile") or hasHit) and inst.components.combat:CanTarget(other)
end

--- Whoever goes for a player nearby, and that player.
function Defence.Threat(inst)
    local found = FindEntity(inst, RADIUS, function(other) return threatens(inst, other) end, { "_combat" }, HARMLESS)
    return found, found and found.components.combat.target
end

return Defence
