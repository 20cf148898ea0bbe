local Net = require("kez/net")

--- Runs something whose error must not reach the game: it is logged and reported under this label.
return function(label, fn, ...)
    local ok, result = pcall(fn, ...)
    if ok then return true, result end
    local text = label .. ": " .. tostring(result)
    print("[kez] " .. text)
    Net.ReportError(text)
    return false, text
end
