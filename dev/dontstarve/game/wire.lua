-- Each line in is a command, each line out an answer, both JSON.
local Wire = {}

function Wire.send(message)
    io.stdout:write(json.encode_compliant(message), "\n")
    io.stdout:flush()
end

return Wire
