-- Defends the players.
local Around = require("kez/around")
local Light = require("kez/light")
local Slot = require("kez/slot")

local RADIUS = 12
--- Somebody who hit a player this recently is a threat, friendly or not.
local RECENT_S = 6
--- How long the companion ignores an unreachable enemy, unless it comes this near.
local SPARED_S, AT_HAND = 30, 3
local BLOCKED_TICKS = 6
local HARMLESS = {
    "INLIMBO", "player", "companion", "wall", "structure", "shadowcreature", "shadow", "notarget", "noattack",
    "invisible", "playerghost", "FX", "NOCLICK",
}

local Defence = {}

local function isSpared(inst, other)
    local kez = inst.kez
    return kez.spared == other and GetTime() < kez.sparedTill and Around.Distance(inst, other) > AT_HAND
end

local function threatens(inst, other)
    if isSpared(inst, other) then return false end
    local player = other.components.combat and other.components.combat.target
    if not player or not player:IsValid() or not player:HasTag("player") or player:HasTag("kez_companion") then
        return false
    end
    local combat = player.components.combat
    local hasHit = combat.lastattacker == other and GetTime() - (combat.lastwasattackedtime or 0) < RECENT_S
    return Around.IsAlive(other) and (other:HasTag("hostile") or hasHit) and inst.components.combat:CanTarget(other)
        and not Light.IsBeyond(inst, other)
end

--- Returns an attacker of a nearby player, and that player.
function Defence.Threat(inst)
    local found = FindEntity(inst, RADIUS, function(other) return threatens(inst, other) end, { "_combat" }, HARMLESS)
    return found, found and found.components.combat.target
end

--- Gives up enemies that the companion can't reach. Called at every tick of her brain.
function Defence.SpareUnreachable(inst)
    local kez, combat = inst.kez, inst.components.combat
    local foe = combat.target
    local isChasing = foe and foe:IsValid() and Around.Distance(inst, foe) > AT_HAND
        and inst.components.locomotor:HasDestination() and not inst.sg:HasStateTag("busy")
    if not isChasing then
        kez.chase = nil
        return
    end
    kez.chase = kez.chase or { still = 0 }
    if not Slot.IsStuck(inst, kez.chase, BLOCKED_TICKS) and not Light.IsBeyond(inst, foe) then return end
    kez.spared, kez.sparedTill = foe, GetTime() + SPARED_S
    combat:DropTarget()
end

return Defence
