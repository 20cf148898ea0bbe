-- The link to the companion's bot. Only the game can send requests.
local Wire = require("kez/wire")

local Net = { failures = 0 }

--- After this many failed requests in a row, the bot counts as gone.
local DEAD_AFTER = 8

--- Called once when the bot no longer answers.
function Net.onDead() end

function Net.Configure(port, token)
    Net.base, Net.token = "http://127.0.0.1:" .. port, token
    Net.failures, Net.dead = 0, false
end

function Net.Reset()
    Net.base, Net.token = nil, nil
    Net.failures, Net.dead = 0, false
end

function Net.IsConfigured()
    return Net.base ~= nil and type(Net.token) == "string" and Net.token ~= ""
end

local function count(succeeded)
    if succeeded then
        Net.failures = 0
        return
    end
    Net.failures = Net.failures + 1
    if Net.failures >= DEAD_AFTER and not Net.dead then
        Net.dead = true
        Net.onDead()
    end
end

local function send(method, path, query, body, callback)
    callback = callback or function() end
    if not Net.IsConfigured() then
        pcall(callback, nil, false, 0)
        return false
    end
    local token = Net.token
    local url = Net.base .. path .. "?t=" .. Wire.Escape(token)
    for key, value in pairs(query or {}) do url = url .. "&" .. Wire.Escape(key) .. "=" .. Wire.Escape(value) end
    local function hear(text, succeeded, status)
        local ok = succeeded and status >= 200 and status < 300 or false
        -- Ignore the result if it belongs to an earlier body.
        if token == Net.token then count(ok) end
        callback(Wire.Decode(text), ok, status)
    end
    -- An error here would end the game.
    TheSim:QueryServer(url, function(...)
        local ran, problem = pcall(hear, ...)
        if not ran then print("[kez] answer to " .. path .. ": " .. tostring(problem)) end
    end, method, body)
    return true
end

--- The callback gets the answer, whether the request succeeded, and its status.
function Net.Get(path, query, callback) return send("GET", path, query, nil, callback) end

function Net.Post(path, body, callback) return send("POST", path, nil, Wire.Encode(body) or "{}", callback) end

function Net.ReportError(message)
    pcall(Net.Post, "/error", { message = Wire.Text(tostring(message)), t = GetTime() })
end

return Net
