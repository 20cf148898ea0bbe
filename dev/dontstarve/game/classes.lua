-- The base of all classes.

function Class(base, constructor)
    if not constructor then base, constructor = nil, base end
    local class = { _ctor = constructor, _base = base }
    class.__index = class
    function class.is_a(self, other)
        local kind = getmetatable(self)
        while kind and kind ~= other do kind = kind._base end
        return kind ~= nil
    end
    return setmetatable(class, {
        __index = base,
        __call = function(_, ...)
            local object = setmetatable({}, class)
            constructor(object, ...)
            return object
        end,
    })
end

Vector3 = Class(function(self, x, y, z) self.x, self.y, self.z = x or 0, y or 0, z or 0 end)
function Vector3:Get() return self.x, self.y, self.z end
function FunctionOrValue(value, ...)
    if type(value) == "function" then return value(...) end
    return value
end
