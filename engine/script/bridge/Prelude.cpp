#include "engine/script/bridge/Library.h"

namespace engine::script {

const std::string_view kPrelude = R"lua(
-- A global that no script has set may be a class.
local findClass = class
setmetatable(_G, {
  __index = function(globals, name)
    local found = findClass(name)
    rawset(globals, name, found)
    return found
  end
})

-- replace(class, {Method = function or false, ...})
local replaceOne = replace
function replace(class, method, replacement)
  if type(method) ~= "table" then return replaceOne(class, method, replacement) end
  for name, each in pairs(method) do replaceOne(class, name, each or nil) end
end

function wait(what)
  local failure = coroutine.yield(what)
  if failure then error(failure, 2) end
end

function waitUntil(condition, limit, what)
  local deadline = limit and Time.realTime + limit
  while true do
    local result = condition()
    if result then return result end
    if deadline and Time.realTime > deadline then
      error(("waited %g s in vain for %s"):format(limit, what or "a condition"), 2)
    end
    wait()
  end
end
)lua";

}  // namespace engine::script
