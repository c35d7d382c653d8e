-- Whoever has signed in on this device before is let in by the stored token, once after each launch. A player who is
-- sent back to the login scene stays there: to give another name, and lest whatever sent them back repeats for ever.
local AutoLogin = {}

AutoLogin.secondsToObject = 3

local COUNTDOWN_TEXT = 28103

local allowed = false

local function isSigningIn()
  local note = Object.Find("txt_Load")
  return note and note:Get("Text").text == TxTExtensions.txt(TxT.login_load)
end

-- Any key or click keeps the player here, to change the name or the language. The Enter that signs in may have been
-- taken by the field or the button before it is looked for here, and nobody must be signed in twice.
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
      InputMethod.KeepOut() -- it would keep a letter to itself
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
