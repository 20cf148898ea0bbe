-- Keeps what a companion carries in the world's save, since the game saves neither her body nor her bag.
local Carry = require("kez/carry")
local Companion = require("kez/companion")
local Guard = require("kez/guard")

local KezBag = Class(function(self, inst) self.inst = inst end)

function KezBag:OnSave()
    if self.loaded or not Companion.IsLive() then return self.loaded end
    local ok, saved = Guard("save", Carry.Save, Companion.inst)
    return ok and saved or nil
end

--- Only the end of a game lays down what she has, so after a crash or a rollback it is done here.
function KezBag:OnLoad(saved)
    -- There is no ground yet. If the player leaves before the world begins, the next save keeps it.
    self.loaded = saved
    self.inst:DoTaskInTime(0, function()
        self.loaded = nil
        Guard("load", Carry.LayDown, saved)
    end)
end

return KezBag
