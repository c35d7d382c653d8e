-- InScene runs the functions that GameMain.scenes lists for a scene, for as long as the player is in that scene.
local InScene = {}

local functionsOfScene = {}
local running = {}

local function left()
  for _, routine in ipairs(running) do routine:Stop() end
  running = {}
end

-- Each function is a routine of its own, so an error in one does not stop the others.
local function entered(scene)
  left()
  for _, action in ipairs(functionsOfScene[scene] or {}) do
    if LevelScene.id() ~= scene then return end -- a function before this one has left the scene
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
