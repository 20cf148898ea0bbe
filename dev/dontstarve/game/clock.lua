-- The game's time, in frames. A pause stops game time, but not real time.
local FRAME = 1 / 30

local Clock = { game = 0, wall = 0, paused = false }
local tasks = {}

function GetTime() return Clock.game end

function Clock.schedule(inst, which, delay, period, fn, ...)
    local task = { inst = inst, clock = which, at = Clock[which] + delay, period = period, fn = fn, args = { ... } }
    function task:Cancel() self.cancelled = true end
    tasks[#tasks + 1] = task
    return task
end

--- Advances by one frame, and returns how much game time that is.
function Clock.frame()
    Clock.wall = Clock.wall + FRAME
    if not Clock.paused then Clock.game = Clock.game + FRAME end
    local due = {}
    for i = #tasks, 1, -1 do
        local task = tasks[i]
        if task.cancelled or not task.inst:IsValid() then
            table.remove(tasks, i)
        elseif Clock[task.clock] >= task.at then
            table.insert(due, 1, task)
            if task.period then task.at = task.at + task.period else table.remove(tasks, i) end
        end
    end
    for _, task in ipairs(due) do
        if not task.cancelled then task.fn(task.inst, unpack(task.args)) end
    end
    return Clock.paused and 0 or FRAME
end

return Clock
