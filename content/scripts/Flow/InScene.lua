-- Runs the functions that belong to a scene for as long as the player is in it. GameMain.scenes says which.
local InScene = {}

local functionsOfScene = {}
local running = {}

local function left()
  for _, routine in ipairs(running) do routine:Stop() end
  running = {}
end

-- Each runs by itself, so one that fails does not hold up the others.
local function entered(scene)
  left()
  for _, action in ipairs(functionsOfScene[scene] or {}) do
    if LevelScene.id() ~= scene then return end -- the one before has moved on
    table.insert(running, start(action))
  end
end

function InScene.Start(scenes)
  functionsOfScene = scenes
  SceneHelper.Instance().sceneLoaded:Add(entered)
  SceneHelper.Instance().sceneUnloaded:Add(left)
end

function InScene.Stop()
  SceneHelper.Instance().sceneLoaded:Remove(entered)
  SceneHelper.Instance().sceneUnloaded:Remove(left)
  left()
end

return InScene
