local Net = require("kez/net")

--- Runs a function and catches its errors, which would end the game. They are logged and reported with this label.
return function(label, fn, ...)
    local ok, result = pcall(fn, ...)
    if ok then return true, result end
    local text = label .. ": " .. tostring(result)
    print("[kez] " .. text)
    Net.ReportError(text)
    return false, text
end
