-- The scripts' end of the line to the servers. It adds to the compiled class of the same name:
--
--   NetChain:Handle("Day", function(reply) print(reply.code, reply.leftTime) end)
--   NetChain.Request("logic.commHandler.day", "{}", "Day", NetClientType.GameServer)
--
-- Replies and bound pushes reach their handlers once Startup has run.
local compiled = NetChain
local handlers = {}

NetChain = setmetatable({}, {__index = compiled})

local function dispatch(clientType, name, text)
  local handler = handlers[name]
  if handler then handler(Json.Parse(text), clientType) end
end

function NetChain:Startup()
  compiled.SetCallback(dispatch)
end

-- A handler of nil ends the listening.
function NetChain:Handle(name, handler)
  if type(name) ~= "string" then error("call it as NetChain:Handle(name, handler)", 2) end
  handlers[name] = handler
end

return NetChain
