-- The gift on the main screen. It is there while the reward for a day survived waits, and leads to it.
local DayGift = {}

local function waits()
  local client = GameData.Dynamic().netClient
  for _, milestone in pairs(GameData.Static():AllStaticFix(AliveDaysFixData)) do
    local day = milestone.aliveDays
    if day <= client.playerInfo.loginDays and not client.aliveDayInfo.daysReceiveDic[day] then return true end
  end
  return false
end

function DayGift.Offer()
  replace(MainPanelView, "TouchTimeBox", function() UIWindows.OpenWindow(WindowID.SurvivalRewardPanel) end)
  local shown
  while true do
    local due = waits()
    if due ~= shown then MsgCenter.SendMsgParam(UIMainPanel.TimeTreasureBtn, {due, "bool"}) end
    shown = due
    wait(1)
  end
end

return DayGift
