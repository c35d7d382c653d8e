-- Prologue sends a player who has not begun the tutorial to the prologue's scene first, until the player has played or
-- skipped the prologue once.
local Prologue = {SCENE = 38}

local LAST_STEP = 69
local SEEN = "prologue"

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

-- Runs in the prologue's scene, and leaves it after the last step.
function Prologue.Tell()
  require("Tutorial.Lessons").PlayMusic()
  MsgCenter.SendMsgEasy(TeachSceneCheck.AllCheckIsDown)
  MsgCenter.SendMsgEasy(QuestEvent.QuestStart)
  local story = Object.Find("Prologue"):Get("TeachStoryView")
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
