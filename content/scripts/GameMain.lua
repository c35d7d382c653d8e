-- The game's flow, from the moment its content is up to date:
--
--   launch window  ->  login scene  ->  motel, or the next part of the tutorial
--
-- The login scene moves on by itself once the player is known.
local InScene = require "Flow.InScene"
local LoadingWindow = require "Flow.LoadingWindow"
local AutoLogin = require "Account.AutoLogin"
local BuildersYard = require "Account.BuildersYard"
local DayGift = require "Account.DayGift"
local Relief = require "Account.Relief"
local Armoury = require "Base.Armoury"
local FinishCheck = require "Base.FinishCheck"
local Morning = require "Base.Morning"
local Nightfall = require "Base.Nightfall"
local Refuel = require "Base.Refuel"
local Cheats = require "Testers.Cheats"
local Lessons = require "Tutorial.Lessons"
local Prologue = require "Tutorial.Prologue"
require "NetChain"

GameMain = {}

local function signErrorReports()
  Logger.Client().loginUid = GameData.Dynamic().netClient.loginInfo.UserID
end

-- What happens in which scene. Each function begins when its scene has been entered, may wait, and is stopped when the
-- scene is left.
GameMain.scenes = {
  [GameSceneID.Login] = {AutoLogin.Try},
  [GameSceneID.Main_Motel] = {signErrorReports, FinishCheck.Watch, Nightfall.Lead, Nightfall.Announce, Morning.Lead, DayGift.Offer, Cheats.Offer},
}
Lessons.AddTo(GameMain.scenes)
GameMain.scenes[Prologue.SCENE] = {Prologue.Tell}

-- A relaunch calls this again, without Stop in between.
function GameMain.Start()
  GameMain.Stop()
  InScene.Start(GameMain.scenes)
  LoadingWindow.Start()
  Refuel.Start()
  Relief.Start()
  BuildersYard.Start()
  Prologue.Start()
  Armoury.Start()
  NetChain:Startup()
  AutoLogin.AllowOnce()
  LevelScene.scene():ToScene(GameSceneID.Login)
end

function GameMain.Stop()
  InScene.Stop()
  LoadingWindow.Stop()
  Refuel.Stop()
  Relief.Stop()
  BuildersYard.Stop()
  Prologue.Stop()
  Armoury.Stop()
end

-- After every scene file, the loading scene's too. Error reports tell where the player was.
function GameMain.OnLevelWasLoaded()
  Logger.Client().sceneName = Scenes.ActiveName()
end

function GameMain.OnApplicationQuit()
end
