-- Switches between three scenes a hundred times while signed in. No object and no memory may be left behind.
--   ./play --fast --run tests/stories/SceneSwitches.lua
local kWarmUpRounds = 24 -- until caches and pools are full
local kRounds = 34
local kSlack = 32 * 1024 -- bytes; a third of a KB for each switch

local switches = 0
SceneHelper.Instance().sceneUnloaded:Add(function() switches = switches + 1 end)

-- Each round leads to the launch scene, to the login scene and, by the stored token, back to the motel.
local function play(rounds)
  for _ = 1, rounds do
    GameProcess.GameReLaunch()
    Story.WaitForEntry(GameSceneID.Main_Motel)
  end
  wait(20) -- until sounds and fades have ended, and the first advice has been given
  return Story.LivingObjects(), Story.Memory()
end

Story.SignIn("Ada")
local objectsBefore, bytesBefore = play(kWarmUpRounds)
local objects, bytes
for _ = 1, 3 do -- a buffer may grow once for the longest message so far, but a leak grows each time
  switches = 0
  objects, bytes = play(kRounds)
  print(("%d switches: objects %d -> %d, memory %d -> %d KB"):format(switches, objectsBefore, objects, bytesBefore // 1024, bytes // 1024))
  assert(switches >= 100, "a scene was left out")
  assert(objects == objectsBefore, "objects were left behind")
  if bytes < bytesBefore + kSlack then break end
  bytesBefore, bytes = bytes, nil
end
assert(bytes, "the memory has grown three times")
Story.Quit()
