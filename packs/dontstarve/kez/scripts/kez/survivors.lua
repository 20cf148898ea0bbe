-- Who she can be, and what that means for how she looks after herself.
local rules = {
    wilson = {},
    willow = { fireImmune = true },
    wolfgang = {},
    wendy = {},
    wx78 = { eatsSpoiled = true },
    wickerbottom = { noSleep = true },
    waxwell = { frail = true },
    wigfrid = { diet = "meat", gameName = "wathgrithr" },
    webber = {},
    winona = {},
    wortox = { souls = true },
    wormwood = { plantFriend = true },
    warly = { needsCrockpot = true },
    wurt = { diet = "veg" },
    walter = {},
}

local Survivors = { DEFAULT = "wilson" }

function Survivors.IsEligible(prefab) return rules[prefab] ~= nil end

function Survivors.Get(prefab) return rules[prefab] or rules[Survivors.DEFAULT] end

--- What the game calls her.
function Survivors.GameName(prefab) return Survivors.Get(prefab).gameName or prefab end

--- With so much health left she runs.
function Survivors.FleeHealthPct(prefab) return Survivors.Get(prefab).frail and 0.55 or 0.35 end

--- What she picks to eat; the game decides what she can.
function Survivors.DietAllows(prefab, item)
    local diet = Survivors.Get(prefab).diet
    if diet == "meat" then
        return item:HasTag("meat") or item:HasTag("preparedfood") and not item:HasTag("veggie")
    end
    return diet ~= "veg" or not item:HasTag("meat")
end

return Survivors
