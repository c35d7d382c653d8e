-- Morning tells the player once, after the morning's meeting and the banner, what has happened during an absence,
-- whether all heroes are starving, and what the motel lacks. If the player leaves the meeting open until dusk, nothing
-- is told, because supper comes next.
local Morning = {}

local BANNER_SECONDS = 3
local EVERYBODY_STARVES = 1440

local listener

local function isStillDay(player)
  return player.dayType == DayType.Day and player.leftTime > 0
end

local function tell(client)
  if client.logStatisticShow then UIWindows.OpenWindow(WindowID.LogStatisticsPanel) end
  if client.playerInfo.currHopeValue == 0 then MsgCenter.SendMsgParam(UIMsgBoxTip.Show, {EVERYBODY_STARVES, "int"}) end
  if #client.playerInfo.suggestTips > 0 then MsgCenter.SendMsgEasy(WorkSuggest.ShowTips) end
end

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
    local client = GameData.Dynamic().netClient
    if isStillDay(client.playerInfo) then tell(client) end
  end
end

return Morning
