-- Keeps a companion's things in the world's save. The game saves neither her body nor her bag.
local Carry = require("kez/carry")
local Companion = require("kez/companion")
local Guard = require("kez/guard")

local KezBag = Class(function(self, inst) self.inst = inst end)

function KezBag:OnSave()
    if self.loaded or not Companion.IsLive() then return self.loaded end
    local ok, saved = Guard("save", Carry.Save, Companion.inst)
    return ok and saved or nil
end

--- The game drops the companion's things only if it ends normally. After a crash or a rollback, this does it.
function KezBag:OnLoad(saved)
    -- There is no ground yet. If the player leaves before the world starts, the next save keeps the things.
    self.loaded = saved
    self.inst:DoTaskInTime(0, function()
        self.loaded = nil
        Guard("load", Carry.LayDown, saved)
    end)
end

return KezBag
