-- Lessons places the avatar and the heroes in the tutorial's scenes, in the yard and in the basement, and plays the
-- music there.
local Lessons = {}

local scenes = {21, 23, 24, 26, 27, 28, 29, 30, 31, 32, 33, 37}

-- Outside the motel the avatar enters a scene with a scale of 0. takePlaces restores the scale, and moves the avatar
-- and the heroes to the scene's marks: children of "Places" that are named "OldMan" or by a hero's id.
local function takePlaces()
  local scene = LevelScene.scene()
  scene.oldMan.localScale = {1, 1, 1}
  local marks = Object.Find("Places")
  if not marks then return end
  local function move(object, name)
    local mark = marks:FindChild(name)
    if mark then object.position = mark.position end
  end
  move(scene.oldMan, "OldMan")
  for id, hero in pairs(scene.npcMgr.currActiveNpc) do move(hero.owner, tostring(id)) end
end

function Lessons.PlayMusic()
  AudioController.Instance():BGMPlay(1101, "BGM_Tutorial", 0.8)
end

-- The scene stops all music in the frame in which its lesson begins, so the music starts in the next frame.
local function playOnceBegun()
  wait(function()
    local lesson = EventScene.eventScene
    return lesson and lesson.excutingEvent
  end)
  wait()
  Lessons.PlayMusic()
end

function Lessons.AddTo(actionsOfScene)
  for _, scene in ipairs(scenes) do actionsOfScene[scene] = {takePlaces, playOnceBegun} end
end

return Lessons
