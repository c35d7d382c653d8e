-- NetChain is the scripts' line to the servers. It adds to the compiled class of the same name:
--
--   NetChain:Handle("Day", function(reply) print(reply.code, reply.leftTime) end)
--   NetChain.Request("logic.commHandler.day", "{}", "Day", NetClientType.GameServer)
--
-- Replies and bound pushes reach their handlers only after Startup.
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

-- Handle(name, nil) removes the handler.
function NetChain:Handle(name, handler)
  if type(name) ~= "string" then error("call it as NetChain:Handle(name, handler)", 2) end
  handlers[name] = handler
end

return NetChain
