-- What she is told to do takes time, and is one thing at a time. Each gets exactly one answer.
local Around = require("kez/around")
local Events = require("kez/events")
local Guard = require("kez/guard")
local Light = require("kez/light")
local Wire = require("kez/wire")

local TIMEOUT_S = 90
local WALK_TIMEOUT_S = 30
--- So many ticks without a step mean that the way is blocked: for a deed, and for a mere walk.
local BLOCKED_TICKS, GOTO_BLOCKED_TICKS = 6, 9
local STEP = 0.05
--- From here she can hit something that stands in the dark.
local HIT_DIST = 3
--- Kinds that end by themselves, and later.
local OWN_LIMITS = { gather = true, container = true, give = true }

local Slot = {
    --- By kind, gives the next action of a command, or ends it.
    steps = {},
    --- By kind, what to do when the way to the target is blocked; else the command fails.
    blocked = {},
    --- By kind, ends a command whose time is up while she walks.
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

--- Clearing the locomotor fails its action, which is how the brain hears that it is over.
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

--- Whether the brain asks for its actions one by one.
function Slot.HasSteps(cmd) return cmd ~= nil and Slot.steps[cmd.kind] ~= nil end

--- Ends a command whose time is up; tells whether it did.
local function endLate(inst, cmd)
    if OWN_LIMITS[cmd.kind] or GetTime() <= cmd.state.deadline then return false end
    Slot.Finish(inst, cmd, false, "timeout: " .. cmd.kind .. " took too long")
    return true
end

--- For the brain's node: the next action of what she was told, or nil.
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

--- Brings her near the target first: gives true when she is there, else the walk, if there is time for it.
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

--- Whether she has stood still for so many ticks.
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
    -- While something else has her body, she is on no way.
    if inst.sg:HasStateTag("busy") then state.still = 0 end
    if Slot.IsStuck(inst, state, GOTO_BLOCKED_TICKS) then
        finish(false, string.format("cant_reach: no path (%s away, blocked by water or walls)", away))
    end
end

local function watchAttack(inst, cmd)
    local combat, target = inst.components.combat, cmd.state.target
    if not target:IsValid() or not Around.IsAlive(target) then
        combat:DropTarget()
        return Slot.Finish(inst, cmd, true, "killed " .. (cmd.label or "the target"))
    end
    if GetTime() > cmd.state.deadline then
        combat:DropTarget()
        local left = Wire.Round(target.components.health:GetPercent() * 100)
        return Slot.Finish(inst, cmd, false,
            string.format("gave up the fight against %s (%s%% health left)", target.prefab, left))
    end
    -- Without a light she would go back and forth between the target and the light.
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
    -- An action can hang, or go after what runs away for ever.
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

--- Watches over what she was told; called at every tick of her brain.
function Slot.Tick(inst)
    local cmd = inst.kez.cmd
    if not cmd then return end
    if cmd.kind == "goto" then return watchGoto(inst, cmd) end
    if cmd.kind == "attack" then return watchAttack(inst, cmd) end
    watchDeed(inst, cmd)
end

return Slot
