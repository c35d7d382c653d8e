-- Main is the first script of every Lua machine, and loads what all other scripts rely on. It runs before the update
-- check.
require "Common.Frame"

-- Every error report states this about the device.
local client = Logger.Client()
client.localIP = Device.LocalAddress()
client.platName = Device.Platform()

-- The program looks up Update, LateUpdate and FixedUpdate once, right after this script.

function Update(deltaTime, unscaledDeltaTime)
  Frame.update:Raise(deltaTime, unscaledDeltaTime)
end

function LateUpdate()
  Frame.late:Raise()
end

function FixedUpdate(step)
  Frame.step:Raise(step)
end
