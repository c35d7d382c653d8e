-- The game's flow, from the moment its content is up to date: to the sign-in, and from there to the motel.
local LoadingWindow = require "Flow.LoadingWindow"

GameMain = {}

-- What is to happen in a scene: GameMain.WhenEntered(GameSceneID.Login, function() ... end)
local onEntry = {}

function GameMain.WhenEntered(scene, action)
  onEntry[scene] = onEntry[scene] or {}
  table.insert(onEntry[scene], action)
end

local function sceneEntered(scene)
  for _, action in ipairs(onEntry[scene] or {}) do action() end
end

-- A relaunch calls this again, without Stop in between.
function GameMain.Start()
  GameMain.Stop()
  SceneHelper.Instance().sceneLoaded:Add(sceneEntered)
  LoadingWindow.Start()
  NetChain:Startup()
  LevelScene.scene():ToScene(GameSceneID.Login)
end

function GameMain.Stop()
  SceneHelper.Instance().sceneLoaded:Remove(sceneEntered)
  LoadingWindow.Stop()
end

-- After every scene file, the loading scene's too. Error reports tell where the player was.
function GameMain.OnLevelWasLoaded()
  Logger.Client().sceneName = Scenes.ActiveName()
end

function GameMain.OnApplicationQuit()
end

GameMain.WhenEntered(GameSceneID.Main_Motel, function()
  Logger.Client().loginUid = GameData.Dynamic().netClient.loginInfo.UserID
end)

require "Account.AutoLogin"
require "Base.FinishCheck"
