-- LoadingWindow shows the loading window from the moment a scene is left until the next scene has been entered.
local LoadingWindow = {}

local kName = "UILoading"
local kPatience = 10 -- seconds after the switch, for a scene that never reports its entry
local windows = class("scriptframe.UIManager").Instance()
local watch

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

-- On the way to a place, the game may be sent on to another one. The window then begins anew.
local function open(_, target)
  if watch then watch:Stop() end
  windows:OpenWindow(kName, target)
  watch = start(closeIfStuck)
end

local function showProgress(share)
  local window = windows:GetWindow(kName, true)
  if window then window.Model.value = share end
end

local function entered()
  if hasArrived() then close() end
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
