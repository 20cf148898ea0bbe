-- Fetches commands from the companion's bot and carries them out.
local Around = require("kez/around")
local Carry = require("kez/carry")
local Defence = require("kez/defence")
local Events = require("kez/events")
local Gear = require("kez/gear")
local Guard = require("kez/guard")
local Names = require("kez/names")
local Net = require("kez/net")
local Perception = require("kez/perception")
local Slot = require("kez/slot")
local Speak = require("kez/speak")
require("kez/craft")
require("kez/work")

local FIRST_POLL_S = 0.1
local POLL_RETRY_S = 1
local GOTO_S, ATTACK_S = 30, 25
local FLEE_S = 6
local FOLLOW_DIST = 4
local PLANT_RADIUS = 40

local Commands = {}
local body, task
local since = 0

--- Removes the body. Set by kez/companion.
function Commands.despawn() end

---------------------------------------------------------------- instant commands

--- Each returns whether it succeeded, and a text about it.
local now = {}

function now.say(inst, cmd)
    Speak.Say(inst, cmd.text, cmd.announce ~= false and inst.kez.announce)
    return true, "said"
end

--- Shows a line only if nobody but the player with this id can read it.
function now.whisper(inst, cmd)
    if Around.IsWatched(inst, cmd.userid) then return false, "others could read it" end
    Speak.Say(inst, cmd.text)
    return true, "said"
end

function now.stop(inst, cmd)
    -- Otherwise she would soon fight the same enemy again.
    if cmd.unfollow or inst.kez.cmd and inst.kez.cmd.kind == "attack" then Defence.LeaveAlone(inst) end
    Slot.Cancel(inst, "stopped")
    inst.kez.flee = nil
    if cmd.unfollow then inst.kez.follow = nil end
    return true, "stopped"
end

function now.pause(inst, cmd)
    local isPaused = cmd.paused == true
    if isPaused and not inst.kez.paused then Slot.Cancel(inst, "paused") end
    if isPaused then inst.components.combat:DropTarget() end
    inst.kez.paused = isPaused
    return true, isPaused and "paused" or "resumed"
end

function now.fight(inst, cmd)
    inst.kez.fight = cmd.enabled ~= false
    return true, inst.kez.fight and "will fight back when hit" or "will not fight back"
end

function now.follow(inst, cmd)
    local target = cmd.guid and Around.Ent(cmd.guid) or Around.FindPlayer(cmd.userid, inst)
    if not target then return false, "nobody to follow" end
    inst.kez.follow, inst.kez.followDist = target, cmd.dist or FOLLOW_DIST
    return true, "following " .. Around.NameOf(target)
end

function now.unfollow(inst)
    inst.kez.follow = nil
    return true, "stopped following"
end

local function carried(inst, guid)
    local item = Around.Ent(guid)
    local part = item and item.components.inventoryitem
    return part and part:GetGrandOwner() == inst and item or nil
end

function now.equip(inst, cmd)
    local item = carried(inst, cmd.guid)
    if not item then return false, "that item is not in the inventory" end
    if not item.components.equippable then return false, item.prefab .. " cannot be equipped" end
    if not inst.components.inventory:Equip(item) then return false, "could not equip " .. item.prefab end
    Gear.Hold(inst, item)
    return true, "equipped " .. item.prefab
end

function now.drop(inst, cmd)
    local item = carried(inst, cmd.guid)
    if not item then return false, "that item is not in the inventory" end
    local prefab = item.prefab
    inst.components.inventory:DropItem(item, true, true)
    return true, "dropped " .. prefab
end

function now.flee(inst, cmd)
    Slot.Cancel(inst, "fleeing")
    Defence.LeaveAlone(inst)
    inst.kez.flee = GetTime() + (cmd.seconds or FLEE_S)
    return true, "running from danger"
end

--- Returns the game's ids for what people call a thing, the best first. If it knows none, returns those of similar
--- names.
function now.name(inst, cmd)
    local names = cmd.names or {}
    local ids = Names.Find(inst, names)
    return #ids > 0, table.concat(#ids > 0 and ids or Names.Similar(inst, names[1] or ""), " ")
end

--- Returns what the plants of this kind yield, such as "red_cap" for "red_mushroom". There must be one nearby.
function now.product(inst, cmd)
    local plant = FindEntity(inst, PLANT_RADIUS, function(other)
        return other.prefab == cmd.prefab and other.components.pickable.product ~= nil
    end, { "pickable" })
    return plant ~= nil, plant and plant.components.pickable.product
end

function now.resync()
    Perception.RequestFull()
    return true, "ok"
end

--- Sends her things and her condition, for a new body elsewhere.
function now.pack(inst, cmd)
    if not Around.IsAlive(inst) then return false, "nothing is left" end
    local items, meters = Carry.Pack(inst)
    Events.Post("bag", { id = cmd.id, items = items, meters = meters })
    return true, "packed"
end

function now.unpack(inst, cmd)
    Carry.Unpack(inst, cmd.items, cmd.meters)
    -- The new things may include a light.
    inst.kez.lightNext = nil
    return true, "unpacked"
end

---------------------------------------------------------------- commands that take time

local slotted = {}

slotted["goto"] = function(inst, cmd)
    local target = nil
    if cmd.guid then
        target = Around.Ent(cmd.guid)
        if not target then return Slot.Answer(cmd, false, "that target is gone") end
    elseif cmd.userid then
        target = Around.FindPlayer(cmd.userid, inst)
        if not target then return Slot.Answer(cmd, false, "nobody to walk to") end
    end
    -- Attacking ranks above walking.
    inst.components.combat:DropTarget()
    Slot.Take(inst, cmd, GOTO_S)
    cmd.state.target = target
end

function slotted.attack(inst, cmd)
    local target = Around.Ent(cmd.guid)
    if not target or not target.components.combat or not target.components.health then
        return Slot.Answer(cmd, false, "nothing to attack there")
    end
    if target:HasTag("player") and not cmd.pvp then return Slot.Answer(cmd, false, "will not attack a player") end
    if Gear.IsOutmatched(inst, target) then
        return Slot.Answer(cmd, false, (cmd.label or target.prefab)
            .. " is too strong for you: get a better weapon and armour first")
    end
    Defence.Forgive(inst)
    cmd.timeoutS = ATTACK_S
    Slot.Take(inst, cmd)
    local state = cmd.state
    state.target = target
    target:ListenForEvent("death", function() state.isKilled = true end)
    inst.components.combat:SetTarget(target)
end

local function dispatch(inst, cmd)
    local kind = tostring(cmd.kind)
    if kind == "despawn" then
        Slot.Answer(cmd, true, "despawning")
        Commands.despawn("bot stop", cmd.empty)
    elseif now[kind] then
        local ok, text = now[kind](inst, cmd)
        Slot.Answer(cmd, ok, text)
    elseif slotted[kind] then
        slotted[kind](inst, cmd)
    elseif Slot.steps[kind] then
        Slot.Take(inst, cmd)
    else
        Slot.Answer(cmd, false, "unknown command " .. kind)
    end
end

---------------------------------------------------------------- polling

local poll

local function pollIn(seconds)
    if body then task = body:DoStaticTaskInTime(seconds, poll) end
end

poll = function()
    local inst = body
    if not inst or not inst:IsValid() then return end
    if not Net.IsConfigured() then return pollIn(POLL_RETRY_S) end
    Net.Get("/cmd", { since = since }, function(answer, ok)
        if inst ~= body then return end
        if not ok or not answer then return pollIn(POLL_RETRY_S) end
        for _, cmd in ipairs(type(answer.cmds) == "table" and answer.cmds or {}) do
            since = math.max(since, tonumber(cmd.seq) or 0)
            local ran, problem = Guard("commands.dispatch", dispatch, inst, cmd)
            if not ran then Slot.Answer(cmd, false, "error: " .. problem) end
            if inst ~= body then return end
        end
        pollIn(0)
    end)
end

function Commands.Start(inst)
    Commands.Stop()
    body, since = inst, 0
    pollIn(FIRST_POLL_S)
end

function Commands.Stop()
    if task then task:Cancel() end
    body, task = nil, nil
end

return Commands
