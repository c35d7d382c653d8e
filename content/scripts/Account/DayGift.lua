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
  while true do  -- not only when it changes: the main screen may have been made anew
    MsgCenter.SendMsgParam(UIMainPanel.TimeTreasureBtn, {waits(), "bool"})
    wait(1)
  end
end

return DayGift
