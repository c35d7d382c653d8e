-- Frame calls functions of scripts in every frame:
--
--   Frame.update:Add(function(seconds) ... end)    -- also Frame.late and Frame.step
--   Frame.update:Remove(thatFunction)
--
-- A function that fails is reported and taken off its list; the others go on.
local List = {}
List.__index = List

-- Add and Remove make a new table, so that a function may change the list that is calling it.
function List:Remove(listener)
  local others = {}
  for _, each in ipairs(self.listeners) do
    if each ~= listener then others[#others + 1] = each end
  end
  self.listeners = others
end

function List:Add(listener)
  self:Remove(listener)
  table.insert(self.listeners, listener)
end

function List:Raise(...)
  for _, listener in ipairs(self.listeners) do
    local ok, failure = pcall(listener, ...)
    if not ok then
      self:Remove(listener)
      Logger.LogError("a frame listener failed: {0}", failure)
    end
  end
end

local function newList()
  return setmetatable({listeners = {}}, List)
end

Frame = {update = newList(), late = newList(), step = newList()}
