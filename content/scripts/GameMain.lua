-- GameMain is the game's flow, from the moment its content is up to date:
--
--   launch window  ->  login scene  ->  motel, or the next part of the tutorial
--
-- LoginScene leads on by itself once the player has signed in.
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
local Vista = require "Base.Vista"
local LostKey = require "Road.LostKey"
local Thanks = require "Road.Thanks"
local Cheats = require "Testers.Cheats"
local Lessons = require "Tutorial.Lessons"
local Prologue = require "Tutorial.Prologue"
require "NetChain"

GameMain = {}

local function signErrorReports()
  Logger.Client().loginUid = GameData.Dynamic().netClient.loginInfo.UserID
end

-- The functions for each scene. A function begins when the scene has been entered, may wait, and is stopped when the
-- scene is left.
GameMain.scenes = {
  [GameSceneID.Login] = {AutoLogin.Try},
  [GameSceneID.Main_Motel] = {signErrorReports, FinishCheck.Watch, Nightfall.Lead, Nightfall.Announce, Morning.Lead, DayGift.Offer, Cheats.Offer},
}
Lessons.AddTo(GameMain.scenes)
GameMain.scenes[Prologue.SCENE] = {Prologue.Tell}
GameMain.scenes[LostKey.SCENE] = {LostKey.Await}

-- A relaunch calls Start again, without Stop in between.
function GameMain.Start()
  GameMain.Stop()
  InScene.Start(GameMain.scenes)
  LoadingWindow.Start()
  Refuel.Start()
  Relief.Start()
  BuildersYard.Start()
  Prologue.Start()
  Armoury.Start()
  Vista.Start()
  Thanks.Start()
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
  Vista.Stop()
  Thanks.Stop()
end

-- Called after every scene file, also the loading scene's. Error reports state the scene.
function GameMain.OnLevelWasLoaded()
  Logger.Client().sceneName = Scenes.ActiveName()
end

function GameMain.OnApplicationQuit()
end
