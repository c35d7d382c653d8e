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

local function expectRoutine()
  if not coroutine.isyieldable() then error("only a routine can wait: start(function() wait() end)", 3) end
end

function wait(what)
  expectRoutine()
  local failure = coroutine.yield(what)
  if failure then error(failure, 2) end
end

-- On a fast clock the servers still take real time, so the limit must have passed on the system's clock, too.
function waitUntil(condition, limit, what)
  local began, reallyBegan = Clock.RealTime(), os.time()
  while true do
    local result = condition()
    if result then return result end
    expectRoutine()
    if limit and Clock.RealTime() - began > limit and os.time() - reallyBegan >= limit then
      error(("waited %g s in vain for %s"):format(limit, what or "a condition"), 2)
    end
    wait()
  end
end
)lua";

}  // namespace engine::script
