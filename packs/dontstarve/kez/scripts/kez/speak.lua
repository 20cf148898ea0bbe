local Wire = require("kez/wire")

--- The length of a speech bubble.
local MAX_BYTES = 160

local Speak = {}

--- Shows a line to everybody, and returns whether it did.
function Speak.Say(inst, text, announce)
    if not inst or not inst:IsValid() or type(text) ~= "string" or text == "" then return false end
    text = Wire.Cut(text, MAX_BYTES)
    pcall(function() inst.components.talker:Say(text, nil, nil, true) end)
    if announce then TheNet:Announce((inst.name or "Kez") .. ": " .. text, nil, nil, "default") end
    return true
end

return Speak
