-- Morning tells the player once, after the morning's meeting and the banner, what has happened during an absence,
-- whether all heroes are starving, and what the motel lacks. If the player leaves the meeting open until dusk, nothing
-- is told, because supper comes next. The list of what the motel lacks is there again when the player comes back on the
-- same day.
local Morning = {}

local BANNER_SECONDS = 3
local EVERYBODY_STARVES = 1440

local listener

local function isStillDay(player)
  return player.dayType == DayType.Day and player.leftTime > 0
end

local function showList(player)
  if #player.suggestTips > 0 then MsgCenter.SendMsgEasy(WorkSuggest.ShowTips) end
end

local function tell(client)
  if client.logStatisticShow then UIWindows.OpenWindow(WindowID.LogStatisticsPanel) end
  if client.playerInfo.currHopeValue == 0 then MsgCenter.SendMsgParam(UIMsgBoxTip.Show, {EVERYBODY_STARVES, "int"}) end
  showList(client.playerInfo)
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
    wait(BANNER_SECONDS)
    local client = GameData.Dynamic().netClient
    if isStillDay(client.playerInfo) then tell(client) end
  end
end

return Morning
