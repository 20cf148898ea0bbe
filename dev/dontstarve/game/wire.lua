-- The connection to the test: JSON commands in, JSON answers out, one on each line.
local Wire = {}

function Wire.send(message)
    io.stdout:write(json.encode_compliant(message), "\n")
    io.stdout:flush()
end

return Wire
