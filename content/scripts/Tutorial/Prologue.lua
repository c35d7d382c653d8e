-- Prologue sends a player who has not begun the tutorial to the prologue's scene first, until the player has played or
-- skipped the prologue once.
local Prologue = {SCENE = 38}

local LAST_STEP = 69
local SEEN = "prologue"
local BREAKDOWN = 5 -- the step at which the van stops
local STRETCH, METRES_PER_SECOND = 240, 14 -- of the roadside that passes
local SIGNS = {26, 78, 140, 190} -- metres from the start of a stretch; the last is the bus
local NOISE = 1003 -- the line about the van's noise
local STALL = 2.9 -- seconds until the van stands
local WALK = 10 -- the step at which the hero sets out on foot

local function account()
  return GameData.Dynamic().netClient.loginInfo.UserID
end

local function divert(from, to)
  local store = LocalStorage.GetInstance()
  if from == Prologue.SCENE then
    store:SetValue(SEEN, account())
    store:Write()
  elseif from == GameSceneID.Login and to == GameSceneID.MainMotel_Empty and store:GetValue(SEEN, "") ~= account() then
    SceneHelper.Instance():LoadScene(from, Prologue.SCENE)
  end
end

-- Shows the road through the van's windscreen until the van breaks down. Then the eyes fall shut.
local function drive(story)
  local stage, lids = Object.Find("Drive"):FindChild("Stage"), Object.Find("Teach_Start_BlackScreen")
  local function openLids(apart)
    lids:FindChild("Up"):Get("Rectangle"):SetAnchoredPosition({0, apart})
    lids:FindChild("Down"):Get("Rectangle"):SetAnchoredPosition({0, -apart})
  end
  stage.active = true
  openLids(620)
  local eye, roadside, passed = stage:FindChild("Eye"), stage:FindChild("Roadside"):Children(), 0
  local engine, noise, hasNoise, stalled = stage:FindChild("Engine"), stage:FindChild("Noise"), false, 0
  local listener = Bus.Listen(UITalk.Show, function(line) hasNoise = hasNoise or line == NOISE end)
  while stalled < STALL do
    if story.questId >= BREAKDOWN then
      if stalled == 0 then
        AudioController.Instance():SoundPlay("Sound/van_stall", 0.43)
        AudioController.Instance():BGMStop() -- the radio dies with the engine
      end
      engine.active, hasNoise = false, false
      stalled = stalled + Clock.Delta()
    end
    noise.active = hasNoise
    local step = METRES_PER_SECOND * math.max(0, 1 - stalled / STALL) * Clock.Delta()
    passed = passed + step
    for _, sign in ipairs(SIGNS) do -- the sound is loudest 5 m after its start
      if (passed + 5 - sign) % STRETCH < step then AudioController.Instance():SoundPlay("Sound/pass_by", 0.4) end
    end
    eye.localPosition = {1.7, 2 + 0.012 * math.sin(passed * 1.3), 0} -- the engine shakes the van
    for i, stretch in ipairs(roadside) do -- one that has passed goes to the far end
      stretch.localPosition = {0, 0, (i * STRETCH - passed) % (#roadside * STRETCH) - STRETCH}
    end
    wait()
  end
  listener:Stop()
  stage.active = false
  openLids(0)
end

-- Runs in the prologue's scene, and leaves it after the last step.
function Prologue.Tell()
  require("Tutorial.Lessons").PlayMusic()
  MsgCenter.SendMsgEasy(TeachSceneCheck.AllCheckIsDown)
  MsgCenter.SendMsgEasy(QuestEvent.QuestStart)
  local story = Object.Find("Prologue"):Get("TeachStoryView")
  drive(story)
  wait(function() return story.questId >= WALK end)
  require("Tutorial.Lessons").PlayMusic()
  wait(function() return story.questId >= LAST_STEP end)
  LevelScene.scene():ToScene(GameSceneID.MainMotel_Empty)
end

function Prologue.Start()
  SceneHelper.Instance().sceneUnloaded:Add(divert)
end

function Prologue.Stop()
  SceneHelper.Instance().sceneUnloaded:Remove(divert)
end

return Prologue
