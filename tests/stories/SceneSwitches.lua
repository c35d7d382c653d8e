-- Switches between three scenes a hundred times; nothing may be left behind.
--   ./play --fast --run tests/stories/SceneSwitches.lua
local loader = SceneHelper.Instance()

local function arrive(scene)
  waitUntil(function() return LevelScene.id() == scene and not loader:IsSwitching() end, 600, "scene " .. scene)
end

local function entered(scene)
  arrive(scene)
  waitUntil(function() return GameData.Dynamic().netClient.playerInfo.loadIsDone end, 600, "the entry of " .. scene)
end

-- Three switches: the motel, the launch scene by a relaunch, and the login scene again.
local function round()
  LevelScene.scene():ToScene(GameSceneID.Main_Motel)
  arrive(GameSceneID.Main_Motel)
  GameProcess.GameReLaunch()
  arrive(GameSceneID.Launch)
  entered(GameSceneID.Login)
end

local function measure()
  wait(2) -- sounds and fades end
  return Story.LivingObjects(), Story.Memory()
end

entered(GameSceneID.Login)
for _ = 1, 3 do round() end -- caches and pools fill
local objectsBefore, bytesBefore = measure()
for _ = 1, 34 do round() end
local objects, bytes = measure()

print(("objects %d -> %d, memory %d -> %d KB"):format(objectsBefore, objects, bytesBefore // 1024, bytes // 1024))
assert(objects == objectsBefore, "objects were left behind")
assert(bytes < bytesBefore + 512 * 1024, "the memory has grown")
Story.Quit()
