-- Prologue sends a player who has not begun the tutorial to the prologue's scene first, until the player has played or
-- skipped the prologue once.
local Prologue = {SCENE = 38}

local LAST_STEP = 69
local SEEN = "prologue"
local BREAKDOWN = 5 -- the step at which the van stops
local STRETCH, METRES_PER_SECOND = 240, 14 -- of the roadside that passes
local SIGNS = {26, 78, 140, 190} -- metres from the start of a stretch; the last is the bus
local NOISE = 1003 -- the line about the van's noise
local STALL, BLINK = 2.6, 0.2 -- seconds until the van stands, and until the eyes are shut after that
local LIDS_APART = 620
local WALK = 10 -- the step at which the hero sets out on foot

local spokenLine, listener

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

local function openEyes(share)
  local lids = Object.Find("Teach_Start_BlackScreen")
  lids:FindChild("Up"):Get("Rectangle"):SetAnchoredPosition({0, LIDS_APART * share})
  lids:FindChild("Down"):Get("Rectangle"):SetAnchoredPosition({0, -LIDS_APART * share})
end

-- Returns a function that drives the van so many metres: the roadside passes, and the engine shakes the eye.
local function wheels(stage)
  local eye, stretches, driven = stage:FindChild("Eye"), stage:FindChild("Roadside"):Children(), 0
  return function(metres)
    driven = driven + metres
    eye.localPosition = {1.7, 2 + 0.012 * math.sin(driven * 1.3), 0}
    for i, stretch in ipairs(stretches) do -- one that has passed goes to the far end
      stretch.localPosition = {0, 0, (i * STRETCH - driven) % (#stretches * STRETCH) - STRETCH}
    end
    for _, sign in ipairs(SIGNS) do -- the sound is loudest 5 m after its start
      if (driven + 5 - sign) % STRETCH < metres then AudioController.Instance():SoundPlay("Sound/pass_by", 0.4) end
    end
  end
end

-- Shows the road through the van's windscreen until the van breaks down. Then the eyes fall shut.
local function drive(story)
  local stage = Object.Find("Drive"):FindChild("Stage")
  stage.active = true
  openEyes(1)
  local roll, engine, noise = wheels(stage), stage:FindChild("Engine"), stage:FindChild("Noise")
  while story.questId < BREAKDOWN do
    noise.active = spokenLine == NOISE
    roll(METRES_PER_SECOND * Clock.Delta())
    wait()
  end

  engine.active, noise.active = false, false
  AudioController.Instance():BGMStop() -- the radio dies with the engine
  AudioController.Instance():SoundPlay("Sound/van_stall", 0.43)
  local speed = 1
  while speed > 0 do
    speed = math.max(0, speed - Clock.Delta() / STALL)
    roll(METRES_PER_SECOND * speed * Clock.Delta())
    wait()
  end
  local open = 1
  while open > 0 do
    open = math.max(0, open - Clock.Delta() / BLINK)
    openEyes(open)
    wait()
  end
  stage.active = false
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
  listener = Bus.Listen(UITalk.Show, function(line) spokenLine = line end)
  SceneHelper.Instance().sceneUnloaded:Add(divert)
end

function Prologue.Stop()
  if listener then listener:Stop() end
  SceneHelper.Instance().sceneUnloaded:Remove(divert)
end

return Prologue
