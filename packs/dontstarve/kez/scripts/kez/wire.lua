-- Converts data for the link.
local Wire = {}

function Wire.Escape(text)
    return (tostring(text):gsub("[^%w%-_%.~]", function(c) return string.format("%%%02X", c:byte()) end))
end

local function unescape(text)
    return (text:gsub("%%(%x%x)", function(code) return string.char(tonumber(code, 16)) end))
end

--- Converts a table of the game so that JSON preserves all its keys and texts.
function Wire.Pack(value)
    if type(value) == "string" then return Wire.Escape(value) end
    if type(value) ~= "table" then return value end
    local parts = {}
    for key, part in pairs(value) do parts[#parts + 1] = { Wire.Pack(key), Wire.Pack(part) } end
    return parts
end

--- Converts a packed value back.
function Wire.Unpack(value)
    if type(value) == "string" then return unescape(value) end
    if type(value) ~= "table" then return value end
    local whole = {}
    for _, part in ipairs(value) do whole[Wire.Unpack(part[1])] = Wire.Unpack(part[2]) end
    return whole
end

--- Returns nil if the value can't be encoded.
function Wire.Encode(value)
    local ok, text = pcall(json.encode_compliant, value)
    return ok and text or nil
end

--- Returns nil for anything but a table.
function Wire.Decode(text)
    if type(text) ~= "string" or text == "" then return nil end
    local ok, value = pcall(json.decode, text)
    return ok and type(value) == "table" and value or nil
end

--- Rounds to one decimal. JSON has no NaN and no infinity, so they become 0.
function Wire.Round(number)
    if type(number) ~= "number" or number ~= number or math.abs(number) == math.huge then return 0 end
    return math.floor(number * 10 + 0.5) / 10
end

--- Removes control characters, which the game would write unescaped into the JSON.
function Wire.Text(text)
    return type(text) == "string" and (text:gsub("%c", " ")) or ""
end

--- Returns the first bytes of a text, without a partial character at the end.
function Wire.Cut(text, bytes)
    if #text <= bytes then return text end
    -- All bytes of a character except the first are in this range.
    while bytes > 0 and text:byte(bytes + 1) >= 0x80 and text:byte(bytes + 1) < 0xC0 do bytes = bytes - 1 end
    return text:sub(1, bytes)
end

return Wire
