-- Everything in the world, and the methods that all entities share.
local Clock = require("clock")
local Guarded = require("guarded")
local names = require("names")
local schedule = Clock.schedule
--- Entities beyond this distance from all players are asleep.
local AWAKE_DIST = 40

Ents, AllPlayers, Prefabs, TUNING = {}, {}, {}, { CALORIES_MED = 25 }
EQUIPSLOTS = { HANDS = "hands", HEAD = "head", BODY = "body", BEARD = "beard" }
local components = require("components")
local lastGuid = 100000
--- The methods of every entity.
local inst_ = {}

local function isNearPeople(inst)
    for _, player in ipairs(AllPlayers) do
        if player.userid ~= "" and inst:IsNear(player, AWAKE_DIST) then return true end
    end
    return false
end

local function engineParts(inst)
    local x, y, z, valid, lit, parent = 0, 0, 0, true, false, nil
    local born, canSleep = Clock.wall, true
    local function where()
        if parent then return parent.Transform:GetWorldPosition() end
        return x, y, z
    end
    local function place(_, a, b, c) x, y, z = a, b, c end
    local function light() return TheSim:GetLightAtPoint(where()) end
    local parts = {
        entity = {
            IsValid = function() return valid end,
            IsVisible = function() return not inst.hidden end,
            IsAwake = function() return not canSleep or isNearPeople(inst) end,
            -- A sleeping entity can't be woken. Only a call in its first frame keeps it awake.
            SetCanSleep = function(_, can) canSleep = can or canSleep and Clock.wall > born end,
            SetParent = function(_, entity) parent = entity end,
            GetParent = function() return parent end,
        },
        Transform = {
            GetWorldPosition = where,
            SetPosition = place,
            GetRotation = function() return 0 end,
        },
        Physics = { Teleport = place, Stop = function() end, GetRadius = function() return 0.5 end },
        Light = { Enable = function(_, on) lit = on end, IsEnabled = function() return lit end },
        LightWatcher = { IsInLight = function() return light() > 0.075 end, GetLightValue = light },
    }
    for name, behaviour in pairs(parts) do inst[name] = Guarded.object(name, names.engine[name], behaviour) end
    return function() valid = false end
end

local function createEntity(prefab)
    lastGuid = lastGuid + 1
    local inst = { GUID = lastGuid, prefab = prefab, name = prefab, persists = true }
    inst.tags, inst.listeners, inst.watchers = {}, {}, {}
    inst.invalidate = engineParts(inst)
    inst.components = setmetatable({}, { __index = function(_, name)
        if not names.components[name] and name ~= "playercontroller" and not tostring(name):find("^kez") then
            error("the game has no component " .. tostring(name) .. " that we know of", 2)
        end
    end })
    Ents[inst.GUID] = inst
    return Guarded.object(prefab, names.inst .. " hidden brainfn", inst_, inst)
end

function SpawnPrefab(prefab)
    local make = Prefabs[prefab]
    if not make then return print("Can't find prefab " .. tostring(prefab)) end
    local inst = createEntity(prefab)
    make(inst)
    return inst
end

function inst_:AddTag(tag) self.tags[tag] = true end
function inst_:RemoveTag(tag) self.tags[tag] = nil end
function inst_:HasTag(tag) return self.tags[tag] == true end
function inst_:HasOneOfTags(tags)
    for _, tag in ipairs(tags) do if self.tags[tag] then return true end end
    return false
end
function inst_:AddComponent(name, values)
    if name:find("^kez") then
        rawset(self.components, name, require("components/" .. name)(self))
        return self.components[name]
    end
    local component = Guarded.object(name, names.components[name], components[name] or {}, values)
    component.inst = self
    rawset(self.components, name, component)
    self:AddTag("_" .. name)
    return component
end

function inst_:ListenForEvent(event, fn, source)
    Guarded.event(event)
    table.insert((source or self).listeners, { event = event, fn = fn, owner = self })
end
function inst_:RemoveEventCallback(event, fn, source)
    local list = (source or self).listeners
    for i = #list, 1, -1 do
        if list[i].event == event and list[i].fn == fn and list[i].owner == self then table.remove(list, i) end
    end
end
function inst_:PushEvent(event, data)
    Guarded.event(event)
    for _, listener in ipairs({ unpack(self.listeners) }) do
        if listener.event == event then listener.fn(self, data) end
    end
end
function inst_:WatchWorldState(name, fn)
    local _ = TheWorld.state[name] -- an unknown name is an error here
    table.insert(self.watchers, { name = name, fn = fn })
end
function inst_:StopWatchingWorldState(name, fn)
    for i = #self.watchers, 1, -1 do
        if self.watchers[i].name == name and self.watchers[i].fn == fn then table.remove(self.watchers, i) end
    end
end

function inst_:DoTaskInTime(time, fn, ...) return schedule(self, "game", time, nil, fn, ...) end
function inst_:DoPeriodicTask(time, fn, first, ...) return schedule(self, "game", first or time, time, fn, ...) end
function inst_:DoStaticTaskInTime(time, fn, ...) return schedule(self, "wall", time, nil, fn, ...) end
function inst_:DoStaticPeriodicTask(time, fn, first, ...)
    return schedule(self, "wall", first or time, time, fn, ...)
end

function inst_:GetPosition() return Vector3(self.Transform:GetWorldPosition()) end
function inst_:GetDistanceSqToPoint(x, _, z)
    local a, _, b = self.Transform:GetWorldPosition()
    return (a - x) ^ 2 + (b - z) ^ 2
end
function inst_:GetDistanceSqToInst(other) return self:GetDistanceSqToPoint(other.Transform:GetWorldPosition()) end
function inst_:GetAngleToPoint(x, _, z)
    local a, _, b = self.Transform:GetWorldPosition()
    return math.deg(math.atan2(b - z, x - a))
end
function inst_:IsNear(other, distance) return self:GetDistanceSqToInst(other) < distance * distance end
function inst_:IsValid() return self.entity:IsValid() end
function inst_:IsAsleep() return false end
function inst_:IsInLight() return self.LightWatcher:IsInLight() end
function inst_:GetDisplayName() return self.name end
function inst_:FacePoint() end
function inst_:Hide() self.hidden = true end
function inst_:Show() self.hidden = nil end
function inst_:Remove()
    if not self:IsValid() then return end
    self:PushEvent("onremove")
    self:StopBrain()
    for i = #AllPlayers, 1, -1 do
        if AllPlayers[i] == self then
            table.remove(AllPlayers, i)
            TheWorld:PushEvent("ms_playerleft", self)
        end
    end
    self.invalidate()
    Ents[self.GUID] = nil
end

---------------------------------------------------------------- saves

--- The saved field of each component.
local SAVED = {
    stackable = "stacksize", finiteuses = "uses", fueled = "currentfuel", armor = "condition", perishable = "left",
    unwrappable = "itemdata", teacher = "recipe",
}

function inst_:GetPersistData()
    local data = {}
    for name, component in pairs(self.components) do
        if SAVED[name] then
            data[name] = { component[SAVED[name]] }
        elseif name == "container" then
            data.container = {}
            for slot, item in pairs(component.slots) do data.container[slot] = item:GetSaveRecord() end
        elseif name:find("^kez") then
            data[name] = component:OnSave()
        end
    end
    return data
end
function inst_:SetPersistData(data)
    for name, saved in pairs(data or {}) do
        local component = self.components[name]
        if SAVED[name] then
            component[SAVED[name]] = saved[1]
        elseif name == "container" then
            for _, record in pairs(saved) do component:GiveItem(SpawnSaveRecord(record)) end
        elseif component then
            component:OnLoad(saved)
        end
    end
end
function inst_:GetSaveRecord()
    local x, y, z = self.Transform:GetWorldPosition()
    return { prefab = self.prefab, x = x, y = y, z = z, data = self:GetPersistData() }
end
function SpawnSaveRecord(record)
    local inst = SpawnPrefab(record.prefab)
    if not inst then return end
    inst.Transform:SetPosition(record.x or 0, record.y or 0, record.z or 0)
    inst:SetPersistData(record.data)
    return inst
end

---------------------------------------------------------------- brains

--- Replaces the brain, and restarts it if one is running. The first one starts only with
--- RestartBrain.
function inst_:SetBrain(make)
    self.brainfn = make
    if self.brain then self:RestartBrain() end
end
function inst_:RestartBrain()
    self:StopBrain()
    self.brain = self.brainfn()
    self.brain.inst = self
    self.brain:Start()
end
function inst_:StopBrain()
    local brain = self.brain
    self.brain = nil
    if brain then brain:Stop() end
end

function inst_:SetStateGraph()
    self.sg = Guarded.object("sg", names.engine.sg, {
        HasStateTag = function(sg, tag)
            local state = sg.currentstate.name
            return state == tag or tag == "busy" and (state == "dead" or state == "tent")
        end,
        GoToState = function(sg, name) sg.currentstate = { name = name } end,
    }, { currentstate = { name = "idle" }, mem = {}, statemem = {} })
end

return { create = createEntity, methods = inst_ }
