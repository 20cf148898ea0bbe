-- Finds places for structures.
local Placement = {}

function Placement.Fits(recipe, point)
    local ok, can = pcall(function() return TheWorld.Map:CanDeployRecipeAtPoint(point, recipe, 0) end)
    return ok and can == true
end

--- Returns a free place on one of the rings around the companion, or nil.
function Placement.Find(inst, recipe, min, max)
    local x, _, z = inst.Transform:GetWorldPosition()
    for radius = min, max do
        local start = math.random() * 2 * math.pi
        for i = 0, 7 do
            local angle = start + i * math.pi / 4
            local point = Vector3(x + radius * math.cos(angle), 0, z + radius * math.sin(angle))
            if Placement.Fits(recipe, point) then return point end
        end
    end
end

return Placement
