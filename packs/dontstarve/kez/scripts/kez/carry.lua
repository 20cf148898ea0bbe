-- Moves things to chests, to people and to the companion's next body.
local Around = require("kez/around")
local Bag = require("kez/bag")
local Guard = require("kez/guard")
local Slot = require("kez/slot")
local Wire = require("kez/wire")

local CONTAINER_RANGE = 2.5
local GIVE_RANGE = 3

local Carry = {}

function Slot.steps.container(inst, cmd)
    local function finish(ok, text) Slot.Finish(inst, cmd, ok, text) end
    local chest = Around.Ent(cmd.container)
    local container = chest and chest.components.container
    if not container then return finish(false, "no container there") end
    local there, walk = Slot.Walk(inst, cmd, chest, CONTAINER_RANGE, "the container")
    if not there then return walk end
    local inventory, isStoring, moved = inst.components.inventory, cmd.op == "store", 0
    local function isWanted(item) return item.prefab == cmd.item end
    local from, to = container, inventory
    if isStoring then from, to = inventory, container end
    local isFull = false
    for _ = 1, cmd.count or 1 do
        local found = from:FindItem(isWanted)
        isFull = found ~= nil and not isStoring and not Bag.HasRoom(inst, found.prefab)
        if isFull then break end
        local item = found and from:RemoveItem(found, false)
        if not item then break end
        -- With the last argument, a full chest doesn't throw the item on the ground.
        isFull = not to:GiveItem(item, nil, nil, false)
        if isFull then
            from:GiveItem(item)
            break
        end
        moved = moved + 1
    end
    local full = isStoring and "the container is full" or "the bag is full"
    if moved > 0 then
        local text = (isStoring and "stored " or "took ") .. moved .. " " .. tostring(cmd.item)
        return finish(true, text .. (isFull and "; " .. full or ""))
    end
    if isFull then return finish(false, full) end
    finish(false, "no " .. tostring(cmd.item) .. (isStoring and " in inventory" or " in that container"))
end

--- Offers items one by one to a ghost or an animal, and returns how many it took. The game then revives or feeds it.
local function offer(inst, trader, isWanted, wanted)
    local total = 0
    while total < wanted do
        local item = inst.components.inventory:FindItem(isWanted)
        if not item or not trader:AcceptGift(inst, item) then break end
        total = total + 1
    end
    return total
end

--- Lays an item at somebody's feet.
local function layDown(receiver, item) item.Transform:SetPosition(receiver.Transform:GetWorldPosition()) end

function Slot.steps.give(inst, cmd)
    local function finish(ok, text) Slot.Finish(inst, cmd, ok, text) end
    local receiver = cmd.guid and Around.Ent(cmd.guid) or Around.FindPlayer(cmd.userid, inst)
    if not receiver then return finish(false, "nobody to give it to") end
    local inventory, prefab = inst.components.inventory, tostring(cmd.item)
    local wanted = math.max(1, math.floor(cmd.count or 1))
    local function isWanted(item) return item.prefab == prefab end
    local worn
    for _, slot in pairs(EQUIPSLOTS) do
        local item = inventory:GetEquippedItem(slot)
        if item and isWanted(item) then worn = item end
    end
    if not inventory:FindItem(isWanted) and not worn then return finish(false, "no " .. prefab .. " in inventory") end
    local name = cmd.label or Around.NameOf(receiver)
    local there, walk = Slot.Walk(inst, cmd, receiver, GIVE_RANGE, name)
    if not there then return walk end

    local trader, isGhost = receiver.components.trader, receiver:HasTag("playerghost")
    if trader and (isGhost or not receiver:HasTag("player")) then
        local taken = offer(inst, trader, isWanted, isGhost and 1 or wanted)
        if taken == 0 then
            return finish(false, name .. (isGhost and " is a ghost, and" or "") .. " doesn't take " .. prefab)
        end
        if isGhost then return finish(true, "gave " .. prefab .. " to " .. name .. ", who comes back to life") end
        return finish(true, string.format("gave %d %s to %s%s", taken, prefab, name,
            taken < wanted and ", who takes no more now" or ""))
    end

    -- The game's own trade needs a player with an open bag.
    local total, dropped, bag = 0, 0, receiver.components.inventory
    while total < wanted do
        local item = inventory:FindItem(isWanted) or total == 0 and worn
        if not item then break end
        local stack = item.components.stackable
        local size = stack and stack:StackSize() or 1
        local count = math.min(size, wanted - total)
        local part = count < size and stack:Get(count) or item.components.inventoryitem:RemoveFromOwner(true)
        if not part then break end
        if not bag or not bag:GiveItem(part, nil, inst:GetPosition()) then
            layDown(receiver, part)
            dropped = dropped + count
        end
        total = total + count
    end
    if total == 0 then return finish(false, "could not hand over " .. prefab) end
    local text = string.format("gave %d %s to %s", total, prefab, name)
    if dropped > 0 then text = text .. " (" .. dropped .. " dropped at their feet: their inventory is full)" end
    if total < wanted then text = text .. "; only had " .. total end
    finish(true, text)
end

---------------------------------------------------------------- to another part of the world

local METERS = { "health", "hunger", "sanity" }
--- Larger requests slow the game down.
local MAX_BYTES = 16384

--- Calls `fn` with each carried thing, and its slot if the companion wears it. A backpack's contents stay inside.
local function eachThing(inst, fn)
    local inventory = inst.components.inventory
    local function visit(item, slot)
        if item and item.persists then fn(item, slot) end
    end
    for _, slot in pairs(EQUIPSLOTS) do visit(inventory:GetEquippedItem(slot), slot) end
    for slot = 1, inventory:GetNumSlots() do visit(inventory:GetItemInSlot(slot)) end
end

--- Returns whether a thing, or something in it, can't leave this part of the world.
local function isBound(item)
    local container = item.components.container
    return item:HasTag("irreplaceable") or container ~= nil and container:FindItem(isBound) ~= nil
end

--- Returns the things and the condition for a new body elsewhere.
function Carry.Pack(inst)
    local items, packed, bytes, meters = {}, {}, 0, {}
    eachThing(inst, function(item, slot)
        if isBound(item) then return end
        local entry = { p = item.prefab, e = slot, r = Wire.Pack((item:GetSaveRecord())) }
        local text = Wire.Encode(entry)
        if not text or bytes + #text > MAX_BYTES then return end
        bytes = bytes + #text
        items[#items + 1], packed[#packed + 1] = entry, item
    end)
    inst.kez.packed = packed
    for _, name in ipairs(METERS) do meters[name] = inst.components[name]:GetPercent() end
    return items, meters
end

local function discard(item)
    if not item:IsValid() then return end
    if item.components.inventoryitem:IsHeld() then item.components.inventoryitem:RemoveFromOwner(true) end
    item:Remove()
end

--- Removes what the new body has received, so that nothing exists twice.
function Carry.RemovePacked(inst)
    for _, item in ipairs(inst.kez.packed or {}) do
        if item:IsValid() and item.components.inventoryitem:GetGrandOwner() == inst then discard(item) end
    end
end

local function make(entry)
    local item
    if entry.r then item = SpawnSaveRecord(Wire.Unpack(entry.r)) else item = SpawnPrefab(entry.p) end
    return item or error("there is no " .. tostring(entry.p) .. " here", 0)
end

--- Gives the new body everything that was packed. After an error, it gets nothing.
function Carry.Unpack(inst, items, meters)
    local inventory, made = inst.components.inventory, {}
    local ok, problem = pcall(function()
        for i, entry in ipairs(items or {}) do made[i] = make(entry) end
        for i, item in ipairs(made) do
            if not items[i].e or not inventory:Equip(item) then inventory:GiveItem(item, nil, inst:GetPosition()) end
        end
    end)
    if not ok then
        for _, item in ipairs(made) do discard(item) end
        error(problem, 0)
    end
    for _, name in ipairs(METERS) do
        if meters and meters[name] then inst.components[name]:SetPercent(meters[name]) end
    end
end

---------------------------------------------------------------- in the world's save

--- Returns the companion's things and her position; nil if she has nothing.
function Carry.Save(inst)
    local x, _, z = inst.Transform:GetWorldPosition()
    local things = {}
    eachThing(inst, function(item) things[#things + 1] = item:GetSaveRecord() end)
    return #things > 0 and { x = x, z = z, things = things } or nil
end

function Carry.LayDown(saved)
    for _, record in ipairs(saved.things) do
        record.x, record.y, record.z = saved.x, 0, saved.z
        Guard("load " .. tostring(record.prefab), SpawnSaveRecord, record)
    end
end

return Carry
