-- Finds the app, reports this world and creates the bodies that it asks for.
local Around = require("kez/around")
local Companion = require("kez/companion")
local Events = require("kez/events")
local Guard = require("kez/guard")
local Net = require("kez/net")
local Wire = require("kez/wire")
local version = require("kez/version")

local PORTS = { 27424, 27425, 27426, 27427, 27428 }
--- After this time, a request counts as lost.
local INFLIGHT_STALE_S = 10
local MISSES_BEFORE_PROBE = 3

local Discovery = {
    HEARTBEAT_S = 2,
    --- Whether the companion's lines also appear in the chat, if the app doesn't say.
    announce = true,
}
local activePort
local misses = 0
--- When each port was last asked.
local inflight = {}
--- Counts time with beats, because the game's clock stops while it is paused.
local beats = 0

--- Returns the result of `fn`, or `otherwise` if it fails.
local function ask(otherwise, fn)
    local ok, value = pcall(fn)
    return ok and value ~= nil and value or otherwise
end

local function heartbeat()
    local state, players = TheWorld.state, {}
    for _, player in ipairs(AllPlayers) do
        if player:IsValid() and not player:HasTag("kez_companion") then
            players[#players + 1] = { userid = player.userid or "", name = Wire.Text(player.name), prefab = player.prefab }
        end
    end
    return {
        session = ask("", function() return TheNet:GetSessionIdentifier() end),
        world = Wire.Text(ask("", function() return TheNet:GetServerName() end)),
        day = state.cycles + 1, season = state.season or "", phase = state.phase or "",
        players = players,
        host = ask(nil, Around.HostId),
        ismastersim = TheWorld.ismastersim,
        caves = Around.InCave(),
        shard = ask(nil, function() return tostring(TheShard:GetShardId()) end),
        mastershard = TheWorld.ismastershard == true,
        mod = version,
        build = ask("", function() return tostring(APP_VERSION) end),
        bot = Companion.IsLive() and Companion.inst.GUID or nil,
    }
end

local function summon(offer)
    if type(offer) ~= "table" or type(offer.botPort) ~= "number" or type(offer.token) ~= "string" then
        print("[kez] ignoring malformed summon offer")
        return
    end
    -- The old body says goodbye to its own bot.
    if Companion.IsLive() then Companion.Despawn("re-summon") end
    Net.Configure(offer.botPort, offer.token)
    if offer.announce == nil then offer.announce = Discovery.announce end
    if not TheWorld.ismastershard and not Around.FindPlayer(offer.nearUserid) then
        print("[kez] summon offer is for a player who is not on this shard, refusing it")
        Events.Post("spawnfailed", {
            reason = "your player is not in this part of the world (caves vs surface); press Play again",
        })
        return
    end
    local inst, reason = Companion.Summon(offer)
    if inst then
        print("[kez] summoned " .. inst.kez.prefab .. " as " .. inst.name)
    else
        print("[kez] summon failed: " .. reason)
        Events.Post("spawnfailed", { reason = reason })
    end
end

local function hear(port, text, succeeded, status)
    inflight[port] = nil
    local answer = succeeded and status == 200 and Wire.Decode(text)
    if not answer or answer.app ~= "kez" then
        if port ~= activePort then return end
        misses = misses + 1
        if misses < MISSES_BEFORE_PROBE then return end
        print("[kez] lost Kez on port " .. port .. ", probing again")
        activePort, misses = nil, 0
        return
    end
    if port ~= activePort then print("[kez] found Kez on port " .. port) end
    activePort, misses = port, 0
    if answer.summon then Guard("summon", summon, answer.summon) end
end

local function beat()
    beats = beats + 1
    local message = Wire.Encode(heartbeat())
    if not message then return end
    local now = beats * Discovery.HEARTBEAT_S
    for _, port in ipairs(activePort and { activePort } or PORTS) do
        if not inflight[port] or now - inflight[port] >= INFLIGHT_STALE_S then
            inflight[port] = now
            TheSim:QueryServer("http://127.0.0.1:" .. port .. "/hello?q=" .. Wire.Escape(message),
                function(...) Guard("hello", hear, port, ...) end, "GET")
        end
    end
end

function Discovery.Beat() Guard("beat", beat) end

return Discovery
