-- Makes the companion sleep when the player does.
local Around = require("kez/around")
local Events = require("kez/events")
local Survivors = require("kez/survivors")

local BED_RADIUS = 15
local ASLEEP = { tent = true, bedroll = true }

local Bedtime = {}

function Bedtime.IsAsleep(player)
    if not player or not player:IsValid() then return false end
    local state = player.sg and player.sg.currentstate
    return state ~= nil and ASLEEP[state.name] == true
end

--- Returns whether the companion can sleep here now. Lean-tos are for the day, and all other beds for the night.
local function isFree(bed)
    return bed.components.sleepingbag ~= nil and not bed.components.sleepingbag:InUse() and not bed:HasTag("burnt")
        and bed:HasTag("siestahut") == TheWorld.state.isday
end

--- Returns the action of sleeping in a free tent, or else on the companion's own bedroll.
function Bedtime.Action(inst)
    local kez = inst.kez
    if not Bedtime.IsAsleep(kez.follow) or Bedtime.IsAsleep(inst) or Survivors.Get(kez.prefab).noSleep then return nil end
    -- The game refuses to let hungry survivors sleep.
    if inst.components.hunger.current < (TUNING.CALORIES_MED or 0) then return nil end
    if Around.HostileNear(inst, BED_RADIUS) then return nil end
    local tent = FindEntity(inst, BED_RADIUS, isFree, { "tent" })
    local roll = not tent and inst.components.inventory:FindItem(isFree)
    if not tent and not roll then return nil end
    local action = BufferedAction(inst, tent, ACTIONS.SLEEPIN, roll or nil)
    action:AddSuccessAction(function()
        kez.bed = tent or roll
        Events.Survival("bed", { item = kez.bed.prefab })
    end)
    return action
end

--- Gets up if there is a command, or if the player is awake.
function Bedtime.Wake(inst)
    local kez = inst.kez
    if not kez.bed then return end
    if Bedtime.IsAsleep(inst) and Bedtime.IsAsleep(kez.follow) and not kez.cmd then return end
    if kez.bed:IsValid() and Bedtime.IsAsleep(inst) then kez.bed.components.sleepingbag:DoWakeUp() end
    kez.bed = nil
end

return Bedtime
