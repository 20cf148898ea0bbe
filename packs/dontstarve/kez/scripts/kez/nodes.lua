-- Nodes of the companion's brain that walk somewhere.
local RETARGET_S = 2
local BESIDE = 1

local function node(name, visit)
    local class = Class(BehaviourNode, function(self, inst, label)
        BehaviourNode._ctor(self, label or name)
        self.inst = inst
    end)
    class.Visit = visit
    return class
end

local function isGoto(inst)
    local cmd = inst.kez.cmd
    return cmd ~= nil and cmd.kind == "goto" and cmd or nil
end

local Nodes = {}

--- Walks to the target of a "goto" command. `Slot` decides whether the companion has arrived.
Nodes.GoTo = node("KezGoTo", function(self)
    local cmd, locomotor = isGoto(self.inst), self.inst.components.locomotor
    if not cmd then
        self.status = SUCCESS
        return
    end
    local target = cmd.state.target
    if cmd ~= self.cmd or not locomotor:HasDestination() then
        self.cmd = cmd
        if target and target:IsValid() then
            locomotor:GoToEntity(target, nil, true)
        elseif not target then
            locomotor:GoToPoint(Vector3(cmd.x or 0, 0, cmd.z or 0), nil, true)
        end
    end
    self.status = RUNNING
    self:Sleep(0.25)
end)

--- Waits while the game controls the companion.
Nodes.Wait = node("KezWait", function(self)
    self.status = RUNNING
    self:Sleep(0.25)
end)

local Seek = node("KezSeek", function(self)
    if self.status == READY then self.target = nil end
    if not self.target or not self.target:IsValid() or GetTime() > self.since + RETARGET_S then
        self.target, self.since = self.find(), GetTime()
    end
    local inst, target = self.inst, self.target
    if not target then
        self.status = FAILED
        return
    end
    if self.isThere(target) then
        inst.components.locomotor:Stop()
        self.status = SUCCESS
        return
    end
    local x, _, z = target.Transform:GetWorldPosition()
    inst.components.locomotor:GoToPoint(Vector3(x + BESIDE, 0, z), nil, true)
    self.status = RUNNING
    self:Sleep(0.5)
end)

--- Walks to the nearest result of `find`. The game's own node would walk to a light in the companion's hand.
function Nodes.Seek(inst, name, find, isThere)
    local seek = Seek(inst, name)
    seek.find, seek.isThere = find, isThere
    return seek
end

return Nodes
