-- After the morning's meeting and the banner, what is short is named once.
local Morning = {}

local BANNER_SECONDS = 3

local listener

function Morning.Lead()
  if listener then listener:Stop() end
  local hasBegun = false
  listener = Bus.Listen(WorkSuggest.ShowMeeting, function() hasBegun = true end)
  while true do
    wait(function() return hasBegun end)
    hasBegun = false
    wait(function() return UIWindows.IsVisible(WindowID.WorkSuggestMeeting) end)
    wait(function() return not UIWindows.IsVisible(WindowID.WorkSuggestMeeting) end)
    wait(BANNER_SECONDS)
    if #GameData.Dynamic().netClient.playerInfo.suggestTips > 0 then MsgCenter.SendMsgEasy(WorkSuggest.ShowTips) end
  end
end

return Morning
