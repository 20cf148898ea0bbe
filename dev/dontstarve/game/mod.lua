-- Loads a mod as the game does, and then the saved world with `loadSave`.
local folder, loadSave = ...
local modname = folder:match("([^/]+)/*$")

package.path = folder .. "/scripts/?.lua"

-- Files loaded with `require` run with the game's globals, where an unknown name is an error.
setmetatable(_G, {
    __index = function(_, name) error("variable '" .. tostring(name) .. "' is not declared", 2) end,
    __newindex = function(globals, name, value)
        if debug.getinfo(2, "S").what == "Lua" then error("assign to undeclared variable '" .. name .. "'", 2) end
        rawset(globals, name, value)
    end,
})

local function load(file, env)
    setfenv(assert(loadfile(folder .. "/" .. file)), env)()
    return env
end

local info = load("modinfo.lua", { folder_name = modname, locale = "en" }) -- not even pairs() is there
for _, field in ipairs({ "name", "description", "author", "version" }) do
    assert(info[field], "modinfo.lua needs " .. field)
end
assert(info.api_version == 10, "api_version is 10")

local afterStart, afterSpawn = {}, {}
local env = {
    pairs = pairs, ipairs = ipairs, print = print, math = math, table = table, type = type, string = string,
    tostring = tostring, require = require, Class = Class, TUNING = TUNING, GLOBAL = _G,
    modname = modname, MODROOT = folder .. "/", modinfo = info,
    AddPrefabPostInit = function(prefab, fn) afterSpawn[prefab] = fn end,
    AddSimPostInit = function(fn) afterStart[#afterStart + 1] = fn end,
    GetModConfigData = function(name)
        for _, option in ipairs(info.configuration_options or {}) do
            if option.name == name then return option.default end
        end
    end,
}
env.env = env
function env.modimport(file) load(file:gsub("%.lua$", "") .. ".lua", env) end
-- The real game returns nil for any other name, and the mod fails somewhere later. Here it fails at
-- once.
load("modmain.lua", setmetatable(env, { __index = function(_, name)
    error("modmain.lua doesn't see '" .. tostring(name) .. "': write GLOBAL." .. tostring(name), 2)
end }))
if afterSpawn[TheWorld.prefab] then afterSpawn[TheWorld.prefab](TheWorld) end
loadSave()
for _, fn in ipairs(afterStart) do fn() end
