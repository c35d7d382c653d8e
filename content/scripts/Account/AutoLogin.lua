-- AutoLogin signs in with the token of the last player on this device, once after each launch. It does not do so when
-- the game returns to the login scene: the player may want to use another name, and the cause of the return might
-- repeat without end.
local AutoLogin = {}

AutoLogin.secondsToObject = 3

local COUNTDOWN_TEXT = 28103

local allowed = false

local function isSigningIn()
  local note = Object.Find("txt_Load")
  return note and note:Get("Text").text == TxTExtensions.txt(TxT.login_load)
end

-- Any key or click stops the countdown, so that the player can change the name or the language. isSigningIn is asked,
-- too, because the text field or the button may have taken the Enter that signs in, and the player must not be signed
-- in twice.
local function nobodyObjects()
  local function tell(words)
    local note = Object.Find("txt_Load")
    if note then note:Get("Text").text = words end
  end
  local objected = false
  for left = AutoLogin.secondsToObject, 1, -1 do
    tell(TxTExtensions.txt_f(COUNTDOWN_TEXT, left))
    local due = Clock.Time() + 1
    wait(function()
      InputMethod.KeepOut() -- the input method would keep a letter to itself
      objected = Input.AnyKeyWentDown() or isSigningIn()
      return objected or Clock.Time() >= due
    end)
    if objected then break end
  end
  if not isSigningIn() then tell("") end
  return not objected
end

function AutoLogin.AllowOnce()
  allowed = true
end

function AutoLogin.Try()
  if not allowed then return end
  allowed = false
  if LocalStorage.GetInstance():GetValue("token", "") == "" then return end
  if nobodyObjects() then LoginBehaviour.Instance():CheckLastLogin() end
end

return AutoLogin
