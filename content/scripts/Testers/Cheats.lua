-- Cheats opens the testers' window when F2 is pressed. Only the server knows the testers (./play --gm NAME), so it is
-- asked first. Any other player sees the server's refusal.
local Cheats = {}

local function answered(reply)
  if reply.code ~= 200 then return MsgCenter.SendMsgParam(UIMsgBoxTip.Show, {reply.code, "int"}) end
  UIWindows.OpenWindow(WindowID.GM)
end

-- Opens and closes the window for as long as the player is in the motel.
function Cheats.Offer()
  NetChain:Handle("MayCheat", answered)
  while true do
    wait(function() return Input.WentDown(Key.F2) end)
    if UIWindows.IsVisible(WindowID.GM) then
      UIWindows.CloseWindow(WindowID.GM)
    else
      NetChain.Request("gm.cgmHandler.getEvents", "{}", "MayCheat", NetClientType.GameServer)
    end
    wait()
  end
end

return Cheats
