-- Nightfall leads from window to window through a night:
--
--   supper  ->  stand watch or sleep  ->  (the fight)  ->  the result  ->  the new day's banner
local Nightfall = {}

local SECONDS_OF_DUSK = 5 -- the banner stays that long
local GREY_OF_THE_FIGHT = 0 -- 1 is the picture of an old watch camera; fire, neon and eyes need their colour

local listeners = {}
local hasMet = false -- the heroes have had a meeting since the last night

local function player()
  return GameData.Dynamic().netClient.playerInfo
end

-- NightProcess is called after every meal, so meals by day must not lead to the night.
local function afterSupper()
  local units = UnitManager.Instance()
  if units and units.stage == NightStage.Dusk then MsgCenter.SendMsgEasy(NightDefenceUI.Show) end
end

-- A meeting shows the new day's banner itself.
local function greetTheDay()
  wait(function() return player().dayType == DayType.Day and not Arrivals.AwaitsResult() end)
  if not hasMet then
    MsgCenter.SendMsgParam(BuildShowTime.ShowAlpha, {player().currDays, "int"}, {player().nickName, "string"})
  end
  hasMet = false
end

-- Announces the last seconds of a day, and whether there is enough food for supper.
function Nightfall.Announce()
  local function isNear()
    return player().dayType == DayType.Day and player().leftTime > 0 and player().leftTime <= SECONDS_OF_DUSK
  end
  while true do
    wait(function() return player().recordTime and isNear() end)
    local food = player().currAssestsData[IdentityValueType.Food]
    MsgCenter.SendMsgParam(BuildShowTime.ShowNight, {food, "int"}, {player().currDays, "int"})
    wait(function() return not isNear() end)
  end
end

function Nightfall.Lead()
  for _, listener in ipairs(listeners) do listener:Stop() end
  replace(NightBeginCtrl, "NightProcess", afterSupper)

  local resultIsUp = false
  local function showResult(look)
    MsgCenter.SendMsgEasy(look)
    resultIsUp = true
  end
  listeners = {
    Bus.Listen(NightDefenceMainUI.Show, function() LevelScene.scene():camera():CameraEffect_GrayScale(GREY_OF_THE_FIGHT) end),
    Bus.Listen(NightNews.Reported, function() showResult(NightDefenceResultUI.NormalState) end),
    Bus.Listen(WorkSuggest.ShowMeeting, function() hasMet = true end),
    Bus.Listen(NightNews.Missed, function() showResult(NightDefenceResultUI.ReConnectState) end),
  }

  while true do
    wait(function() return resultIsUp end)
    resultIsUp = false
    greetTheDay()
  end
end

return Nightfall
