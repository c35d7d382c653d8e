-- DayGift shows a gift on the main screen while a reward for days survived can be claimed. A click on it opens the
-- rewards.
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
  while true do -- repeated, because the main screen may have been made anew
    MsgCenter.SendMsgParam(UIMainPanel.TimeTreasureBtn, {waits(), "bool"})
    wait(1)
  end
end

return DayGift
