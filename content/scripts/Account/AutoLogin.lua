-- Whoever has signed in on this device before is let in by the stored token.
GameMain.WhenEntered(GameSceneID.Login, function()
  start(function()
    wait(function() return LoginBehaviour.Instance() ~= nil end)  -- the scene adds it when it starts
    LoginBehaviour.Instance():CheckLastLogin()
  end)
end)
