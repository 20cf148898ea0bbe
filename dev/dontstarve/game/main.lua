-- A stand-in for Don't Starve Together: loads a mod as the game does, and runs a small world around
-- it.
-- Started by game.ts as `lua5.1 main.lua MODFOLDER forest|cave [SAVE]`. It takes these commands:
--   {"frames": 3}          lets the world run 3 frames, a thirtieth of a second each
--   {"run": "lua text"}    runs a test's own Lua among the game's globals, like the game's console
--   {"reply": 7, "ok": true, "status": 200, "body": "..."}   the answer to query 7
-- The mod may use only the names in names.lua. Anything else is an error that says so.

local folder = assert(arg[1], "usage: lua5.1 main.lua MODFOLDER forest|cave [SAVE]")
package.path = (arg[0]:match("^(.*)/") or ".") .. "/?.lua"
json = require("json")
local send = require("wire").send

function print(...)
    local words = {}
    for i = 1, select("#", ...) do words[i] = tostring((select(i, ...))) end
    send({ show = "log", text = table.concat(words, "\t") })
end

require("classes")
local Clock = require("clock")
local components = require("components")
require("entities")
require("actions")
local World = require("world")
require("behaviours")
require("recipes")
require("prefabs")
if arg[2] == "cave" then World.becomeCave() end

local loadMod = assert(loadfile((arg[0]:match("^(.*)/") or ".") .. "/mod.lua"))
loadMod(folder, function() World.load(arg[3]) end)

local function frame()
    local time = Clock.frame()
    if time == 0 then return end
    World.pass(time)
    for _, inst in ipairs(TheSim:FindEntities(0, 0, 0, 10000, { "_locomotor" })) do
        if inst.brain then inst.brain:OnUpdate() end
        components.walk(inst, time)
    end
end

local function obey(command)
    for _ = 1, command.frames or 0 do frame() end
    if command.reply then World.queries[command.reply](command.body or "", command.ok, command.status) end
    if command.run then return assert(loadstring(command.run))() end
end

send({ ready = true })
for line in io.lines() do
    local ok, result = xpcall(function() return obey(json.decode(line)) end, debug.traceback)
    send({ done = true, [ok and "result" or "error"] = result })
end
