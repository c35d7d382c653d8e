-- Whoever has signed in on this device before is let in by the stored token, once after each launch. A player who is
-- sent back to the login scene stays there: to give another name, and lest whatever sent them back repeats for ever.
local AutoLogin = {}

local allowed = false

function AutoLogin.AllowOnce()
  allowed = true
end

function AutoLogin.Try()
  if not allowed then return end
  allowed = false
  LoginBehaviour.Instance():CheckLastLogin()
end

return AutoLogin
