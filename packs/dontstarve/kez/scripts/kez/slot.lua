-- Runs one slow command at a time. Each gets exactly one answer.
local Around = require("kez/around")
local Events = require("kez/events")
local Guard = require("kez/guard")
local Light = require("kez/light")
local Survivors = require("kez/survivors")
local Wire = require("kez/wire")

local TIMEOUT_S = 90
local WALK_TIMEOUT_S = 30
--- After this many ticks without a step, the way counts as blocked: for an action, and for a walk.
local BLOCKED_TICKS, GOTO_BLOCKED_TICKS = 6, 9
local STEP = 0.05
--- The distance from which the companion can hit something in the dark.
local HIT_DIST = 3
--- Kinds with their own time limits.
local OWN_LIMITS = { gather = true, container = true, give = true }

local Slot = {
    --- By kind: returns the next action of a command, or ends it.
    steps = {},
    --- By kind: handles a blocked way to the target. Without a handler, the command fails.
    blocked = {},
    --- By kind: ends a command whose time is up while the companion walks.
    late = {},
}

function Slot.Answer(cmd, ok, text)
    if cmd.id then Events.Post("result", { id = cmd.id, ok = ok, text = text or "" }) end
end

function Slot.Finish(inst, cmd, ok, text)
    if inst.kez.cmd ~= cmd then return end
    inst.kez.cmd = nil
    Slot.Answer(cmd, ok, text)
end

--- Clearing the locomotor makes its action fail, so that the brain notices the end.
local function halt(inst, action)
    local locomotor = inst.components.locomotor
    inst:ClearBufferedAction()
    locomotor:Stop()
    if action and locomotor.bufferedaction == action then locomotor:Clear() end
end

function Slot.Cancel(inst, reason)
    local cmd = inst.kez.cmd
    if not cmd then return end
    Slot.Finish(inst, cmd, false, reason)
    halt(inst, cmd.state.action)
end

function Slot.Take(inst, cmd, timeout)
    Slot.Cancel(inst, "replaced by " .. cmd.kind)
    cmd.state = { deadline = GetTime() + (cmd.timeoutS or timeout or TIMEOUT_S), still = 0 }
    inst.kez.cmd = cmd
end

--- Returns whether the brain asks for the actions of this command one by one.
function Slot.HasSteps(cmd) return cmd ~= nil and Slot.steps[cmd.kind] ~= nil end

--- Ends a command whose time is up, and returns whether it did.
local function endLate(inst, cmd)
    if OWN_LIMITS[cmd.kind] or GetTime() <= cmd.state.deadline then return false end
    Slot.Finish(inst, cmd, false, "timeout: " .. cmd.kind .. " took too long")
    return true
end

--- Returns the next action of the current command, or nil. Called by the brain.
function Slot.NextAction(inst)
    local cmd = inst.kez.cmd
    if not cmd or cmd.kind ~= "container" and inst.sg:HasStateTag("busy") then return nil end
    if endLate(inst, cmd) then return nil end
    local ok, action = Guard("commands." .. cmd.kind, Slot.steps[cmd.kind], inst, cmd)
    if not ok then
        Slot.Finish(inst, cmd, false, "error: " .. action)
        return nil
    end
    if inst.kez.cmd ~= cmd then return nil end
    cmd.state.action = action
    return action
end

--- Returns true if the companion is near the target. Otherwise returns false and a walk there, if there is time for
--- it.
function Slot.Walk(inst, cmd, target, range, label)
    local distance = Around.Distance(inst, target)
    if distance <= range then return true end
    local state = cmd.state
    state.walkDeadline = state.walkDeadline or GetTime() + WALK_TIMEOUT_S
    if GetTime() > state.walkDeadline then
        Slot.Finish(inst, cmd, false, string.format("cant_reach %s (%s away)", label, Wire.Round(distance)))
        return false
    end
    return false, BufferedAction(inst, target, ACTIONS.WALKTO, nil, nil, nil, range - 0.5)
end

--- Returns whether the companion has stood still for this many ticks.
function Slot.IsStuck(inst, state, ticks)
    local x, _, z = inst.Transform:GetWorldPosition()
    local hasMoved = math.abs(x - (state.x or x + 1)) >= STEP or math.abs(z - (state.z or z)) >= STEP
    state.x, state.z = x, z
    state.still = hasMoved and 0 or state.still + 1
    return state.still >= ticks
end

local function watchGoto(inst, cmd)
    local state, target = cmd.state, cmd.state.target
    if target and not target:IsValid() then
        halt(inst)
        return Slot.Finish(inst, cmd, false, "target is gone")
    end
    local distance = Around.Distance(inst, target or cmd.x or 0, cmd.z or 0)
    local away = Wire.Round(distance)
    local function finish(ok, text)
        halt(inst)
        Slot.Finish(inst, cmd, ok, text)
    end
    if distance <= (cmd.range or 2.5) then return finish(true, "arrived (" .. away .. " away)") end
    if GetTime() > state.deadline then
        return finish(false, string.format("cant_reach: still %s away after %ss", away, cmd.timeoutS or 30))
    end
    -- While something else controls her body, she isn't stuck.
    if inst.sg:HasStateTag("busy") then state.still = 0 end
    if Slot.IsStuck(inst, state, GOTO_BLOCKED_TICKS) then
        finish(false, string.format("cant_reach: no path (%s away, blocked by water or walls)", away))
    end
end

local function watchAttack(inst, cmd)
    local combat, target = inst.components.combat, cmd.state.target
    if not target:IsValid() or not Around.IsAlive(target) then
        combat:DropTarget()
        local name, isKilled = cmd.label or "the target", cmd.state.isKilled
        -- A rabbit, for example, vanishes in its hole.
        return Slot.Finish(inst, cmd, isKilled == true, isKilled and "killed " .. name or name .. " is gone: it got away")
    end
    if GetTime() > cmd.state.deadline then
        combat:DropTarget()
        local left = Wire.Round(target.components.health:GetPercent() * 100)
        return Slot.Finish(inst, cmd, false,
            string.format("gave up the fight against %s (%s%% health left)", target.prefab, left))
    end
    if inst.components.health:GetPercent() <= Survivors.FleeHealthPct(inst.kez.prefab) then
        combat:DropTarget()
        return Slot.Finish(inst, cmd, false, "too badly hurt to fight " .. (cmd.label or "the target"))
    end
    -- Without a light, the companion would alternate between the target and the light.
    if Around.Distance(inst, target) > HIT_DIST and Light.IsBeyond(inst, target) then
        combat:DropTarget()
        halt(inst)
        return Slot.Finish(inst, cmd, false, "too dark to fight where " .. (cmd.label or "the target")
            .. " is: get a torch first, or wait until it comes into the light")
    end
    if combat.target ~= target and not inst.sg:HasStateTag("attack") then combat:SetTarget(target) end
end

local function watchDeed(inst, cmd)
    local state, locomotor = cmd.state, inst.components.locomotor
    local late = Slot.late[cmd.kind]
    if late and GetTime() > state.deadline then
        late(inst, cmd)
        return halt(inst, state.action)
    end
    -- An action can hang, or follow an escaping target forever.
    if endLate(inst, cmd) then return halt(inst, state.action) end
    local action = state.action
    local isWalking = action ~= nil and locomotor.bufferedaction == action and locomotor:HasDestination()
    if not isWalking or inst.sg:HasStateTag("busy") then
        state.still, state.x = 0, nil
        return
    end
    if not Slot.IsStuck(inst, state, BLOCKED_TICKS) then return end
    state.still, state.x = 0, nil
    local target = action.target
    local name = target and target:IsValid() and Around.NameOf(target) or "there"
    local away = target and target:IsValid() and " (" .. Wire.Round(Around.Distance(inst, target)) .. " away)" or ""
    print("[kez] blocked walk: " .. cmd.kind .. " to " .. name .. away .. " in " .. inst.sg.currentstate.name)
    local blocked = Slot.blocked[cmd.kind]
    if blocked then
        blocked(inst, cmd, target)
    else
        Slot.Finish(inst, cmd, false, "cant_reach " .. name .. ": blocked by water or walls" .. away)
    end
    halt(inst, action)
end

--- Watches the current command. Called at every tick of the companion's brain.
function Slot.Tick(inst)
    local cmd = inst.kez.cmd
    if not cmd then return end
    if cmd.kind == "goto" then return watchGoto(inst, cmd) end
    if cmd.kind == "attack" then return watchAttack(inst, cmd) end
    watchDeed(inst, cmd)
end

return Slot
