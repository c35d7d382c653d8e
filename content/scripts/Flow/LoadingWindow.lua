-- LoadingWindow shows the loading window from the moment a scene is left until the next scene has been entered.
local LoadingWindow = {}

local kName = "UILoading"
local kPatience = 10 -- seconds after the switch, for a scene that never reports its entry
local kHalfWay = 0.5 -- how far the bar has got in the scene that signs the player in anew and leads on
local windows = class("scriptframe.UIManager").Instance()
local watch
local from, to = 0, 1 -- this load's part of the bar

local function close()
  windows:CloseWindow(kName)
  if watch then watch:Stop() end
  watch = nil
end

local function hasArrived()
  return not SceneHelper.Instance():IsSwitching()
end

-- The window covers everything, so it also closes when the new scene shows a message box, or is never entered.
local function closeIfStuck()
  wait(hasArrived)
  local giveUp = Clock.RealTime() + kPatience
  wait(function() return MsgBoxTipView.IsUp() or Clock.RealTime() > giveUp end)
  close()
end

-- On the way to a place, the game may be sent on to another one. The bar then goes on from where it is.
local function open(_, target)
  local window = watch and windows:GetWindow(kName, true)
  if watch then watch:Stop() end
  if window then
    window.Model.destination = target
  else
    windows:OpenWindow(kName, target)
  end
  from = window and window.Model.value or 0
  to = target == GameSceneID.Virtual and kHalfWay or 1
  watch = start(closeIfStuck)
end

local function showProgress(share)
  local window = windows:GetWindow(kName, true)
  if window then window.Model.value = math.max(window.Model.value, from + (to - from) * share) end
end

-- In the scene that only leads on, the window stays open.
local function entered(scene)
  if hasArrived() and scene ~= GameSceneID.Virtual then close() end
end

function LoadingWindow.Start()
  local loader = SceneHelper.Instance()
  loader.sceneUnloaded:Add(open)
  loader.loadProgress:Add(showProgress)
  loader.sceneLoaded:Add(entered)
end

function LoadingWindow.Stop()
  local loader = SceneHelper.Instance()
  loader.sceneUnloaded:Remove(open)
  loader.loadProgress:Remove(showProgress)
  loader.sceneLoaded:Remove(entered)
  close()
end

return LoadingWindow
