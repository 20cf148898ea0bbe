-- Recipes with their ingredients, and which need a machine.
local known = {
    torch = { { "cutgrass", 2 }, { "twigs", 2 } },
    campfire = { { "cutgrass", 3 }, { "log", 2 }, placer = "campfire_placer" },
    firepit = { { "log", 2 }, { "rocks", 12 }, placer = "firepit_placer" },
    axe = { { "twigs", 1 }, { "flint", 1 } },
    pickaxe = { { "twigs", 2 }, { "flint", 2 } },
    spear = { { "twigs", 2 }, { "rope", 1 }, { "flint", 1 }, isTaught = true },
    treasurechest = { { "boards", 3 }, placer = "treasurechest_placer", isTaught = true },
}

local recipes = {}
for name, parts in pairs(known) do
    local recipe = { name = name, placer = parts.placer, build_distance = 1, ingredients = {}, isTaught = parts.isTaught }
    for i, part in ipairs(parts) do recipe.ingredients[i] = { type = part[1], amount = part[2] } end
    recipes[name] = recipe
end

function GetValidRecipe(name) return recipes[name] end
