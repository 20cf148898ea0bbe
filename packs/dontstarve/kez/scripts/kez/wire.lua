-- What goes over the wire.
local Wire = {}

function Wire.Escape(text)
    return (tostring(text):gsub("[^%w%-_%.~]", function(c) return string.format("%%%02X", c:byte()) end))
end

local function unescape(text)
    return (text:gsub("%%(%x%x)", function(code) return string.char(tonumber(code, 16)) end))
end

--- Returns a table of the game in a form that JSON keeps whole, whatever its keys and texts are.
function Wire.Pack(value)
    if type(value) == "string" then return Wire.Escape(value) end
    if type(value) ~= "table" then return value end
    local parts = {}
    for key, part in pairs(value) do parts[#parts + 1] = { Wire.Pack(key), Wire.Pack(part) } end
    return parts
end

--- Returns what was packed.
function Wire.Unpack(value)
    if type(value) == "string" then return unescape(value) end
    if type(value) ~= "table" then return value end
    local whole = {}
    for _, part in ipairs(value) do whole[Wire.Unpack(part[1])] = Wire.Unpack(part[2]) end
    return whole
end

--- Nil where it can't be written.
function Wire.Encode(value)
    local ok, text = pcall(json.encode_compliant, value)
    return ok and text or nil
end

--- Nil for anything but a table.
function Wire.Decode(text)
    if type(text) ~= "string" or text == "" then return nil end
    local ok, value = pcall(json.decode, text)
    return ok and type(value) == "table" and value or nil
end

--- To one decimal. JSON has no word for what isn't a number, or has no end.
function Wire.Round(number)
    if type(number) ~= "number" or number ~= number or math.abs(number) == math.huge then return 0 end
    return math.floor(number * 10 + 0.5) / 10
end

--- The game writes control characters as they are, which no reader of JSON accepts.
function Wire.Text(text)
    return type(text) == "string" and (text:gsub("%c", " ")) or ""
end

--- The first bytes of a text, up to the last whole letter.
function Wire.Cut(text, bytes)
    if #text <= bytes then return text end
    -- All bytes of a letter but its first one lie between these.
    while bytes > 0 and text:byte(bytes + 1) >= 0x80 and text:byte(bytes + 1) < 0xC0 do bytes = bytes - 1 end
    return text:sub(1, bytes)
end

return Wire
