-- Morning tells the player once, after the morning's meeting and the banner, what has happened during an absence,
-- whether all heroes are starving, and what the motel lacks. If the player leaves the meeting open until dusk, nothing
-- is told, because supper comes next. The list of what the motel lacks is there again when the player comes back on the
-- same day.
local Morning = {}

local BANNER_SECONDS = 3

local listener

local function isStillDay(player)
  return player.dayType == DayType.Day and player.leftTime > 0
end

local function showList(player)
  if #player.suggestTips > 0 then MsgCenter.SendMsgEasy(WorkSuggest.ShowTips) end
end

-- Both wait their turn, which comes after the banner.
local function tell(client)
  if client.logStatisticShow then MsgCenter.SendMsgEasy(UILogStatistics.Refresh, client.historyNet) end
  if client.playerInfo.currHopeValue == 0 then NetBehaviour.TellThatAllStarve() end
end

function Morning.Lead()
  if listener then listener:Stop() end
  local hasBegun = false
  listener = Bus.Listen(WorkSuggest.ShowMeeting, function() hasBegun = true end)
  local due = Clock.Time() + BANNER_SECONDS
  wait(function() return hasBegun or Clock.Time() >= due end)
  local player = GameData.Dynamic().netClient.playerInfo
  local hadMeeting = player.currDays > 1 and not hasBegun -- the first day has none
  if hadMeeting and isStillDay(player) then showList(player) end
  while true do
    wait(function() return hasBegun end)
    hasBegun = false
    wait(function() return UIWindows.IsVisible(WindowID.WorkSuggestMeeting) end)
    wait(function() return not UIWindows.IsVisible(WindowID.WorkSuggestMeeting) end)
    local client = GameData.Dynamic().netClient
    if isStillDay(client.playerInfo) then tell(client) end
    wait(BANNER_SECONDS)
    if isStillDay(client.playerInfo) then showList(client.playerInfo) end
  end
end

return Morning
