-- Whoever has signed in on this device before is let in by the stored token, once after each launch. A player who is
-- sent back to the login scene stays there: to give another name, and lest whatever sent them back repeats for ever.
local AutoLogin = {}

AutoLogin.secondsToObject = 3

local COUNTDOWN_TEXT = 28103

local allowed = false

-- Any key or click keeps the player here, to change the name or the language.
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
      objected = Input.AnyKeyWentDown()
      return objected or Clock.Time() >= due
    end)
    if objected then break end
  end
  -- The key may have been the Enter that signs in, which has left a note of its own.
  local note = Object.Find("txt_Load")
  if note and note:Get("Text").text ~= TxTExtensions.txt(TxT.login_load) then tell("") end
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
