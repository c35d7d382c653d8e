-- The first script of every Lua machine: what all others may rely on. It runs before the update check.
require "Common.Frame"

-- What every error report tells about the device.
local client = Logger.Client()
client.localIP = Device.LocalAddress()
client.platName = Device.Platform()

-- The host looks these three up once, right after this script.

function Update(deltaTime, unscaledDeltaTime)
  Frame.update:Raise(deltaTime, unscaledDeltaTime)
end

function LateUpdate()
  Frame.late:Raise()
end

function FixedUpdate(step)
  Frame.step:Raise(step)
end
