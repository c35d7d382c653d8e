-- Story lets a script play the game (./play --run FILE). It uses only the pointer and the keys, so a widget that is
-- covered cannot be clicked. A widget is a name or the end of a path: "LoginView/OkBtn". In single quotes it is a text:
-- "'Water'", or "'Kitchen'/BuildBtn" for the button in the row of that text.
Story = {}

local PROLOGUE = 38

Story.patience = 30 -- seconds that a step waits before it fails

function Story.Press(key, modifier)
  if modifier then Input.FeedKey(modifier, true) end
  Input.FeedKey(key, true)
  wait()
  Input.FeedKey(key, false)
  if modifier then Input.FeedKey(modifier, false) end
  wait()
end

-- Waits until the widget is shown, has come to rest and accepts a click. A window that has opened by itself accepts
-- none at first.
function Story.Click(widget)
  local point, trouble
  local function reachable()
    local last = point
    local ok, result = pcall(WidgetSearch.PointToClick, widget)
    point, trouble = ok and result, not ok and result
    return point and last and point.x == last.x and point.y == last.y and EventSystem.HearsClickAt(point)
  end
  if not pcall(waitUntil, reachable, Story.patience) then error(trouble or widget .. " never stands still", 2) end
  Input.FeedPointer(point)
  Story.Press(Key.Mouse0)
end

-- Replaces the text of an input field.
function Story.Type(widget, text)
  Story.Click(widget)
  Story.Press(Key.A, Key.LeftControl)
  Story.Press(Key.Backspace)
  Input.FeedText(text)
  wait()
end

Story.Read = WidgetSearch.Read

function Story.WaitForText(words)
  waitUntil(function() return WidgetSearch.Sees(words) end, Story.patience, ("the words %q"):format(words))
end

-- Waits until the scene's file is loaded: Story.WaitForScene("Motel2.0")
function Story.WaitForScene(name)
  waitUntil(function() return Scenes.ActiveName() == name end, Story.patience, "the scene " .. name)
end

local function playing()
  return GameData.Dynamic().netClient.playerInfo.loadIsDone
end

-- Waits until the player can act in a scene of the game: Story.WaitForEntry(GameSceneID.Main_Motel)
function Story.WaitForEntry(scene)
  local function entered()
    return LevelScene.id() == scene and playing()
  end
  waitUntil(entered, Story.patience, "the entry of scene " .. scene)
end

-- Plays from the start to the motel. `name` counts only in a home without an earlier sign-in; otherwise the last player
-- is signed in.
function Story.SignIn(name)
  require("Account.AutoLogin").secondsToObject = 0
  Story.WaitForEntry(GameSceneID.Login)
  if LocalStorage.GetInstance():GetValue("token", "") == "" then
    Story.Type("InputUsername", name)
    Story.Click("Login_Dev_c")
  end
  -- A new player begins with the tutorial, which is skipped here.
  waitUntil(function() return LevelScene.id() ~= GameSceneID.Login and playing() end, Story.patience, "any scene")
  if LevelScene.id() == PROLOGUE then
    Story.Click("SkipBtn")
    Story.Click("MsgTipPanel/OKBtn")
    Story.WaitForEntry(GameSceneID.MainMotel_Empty)
  end
  if LevelScene.id() ~= GameSceneID.Main_Motel then
    Story.Click("JumpAllBtn")
    Story.Click("MsgTipPanel/OKBtn")
  end
  Story.WaitForEntry(GameSceneID.Main_Motel)
  if GameData.Dynamic().netClient.playerInfo.nickName ~= "" then return end
  Story.Type("InputNickName", name)
  Story.Click("OKBtn")
  Story.Click("AchievementsPanel/CloseBtn")
end

-- Saves the present frame as a PNG file, once the windows have come to rest. That takes real time: game time stands
-- still while a question waits on an outing.
function Story.Screenshot(file)
  local atRest = Clock.RealTime() + 0.4
  wait(function() return Clock.RealTime() >= atRest end)
  assert(Screenshot.Save(file), "cannot write " .. file)
end

function Story.LivingObjects()
  return World.Current():LivingObjects()
end

-- The number of bytes that the whole program has allocated, after the scripts' garbage has been collected.
function Story.Memory()
  collectgarbage()
  return Device.AllocatedMemory()
end

function Story.Quit(exitCode)
  World.Current():RequestQuit(exitCode or 0)
end

return Story
