-- Vista shows a place behind a window that is a picture more than a form: the yard at sunrise behind the night's report,
-- and the pickup's load bed under what an outing has brought home. The HUD and other windows make room meanwhile.
local Vista = {}

local places = {} -- in view, by the window before them

local function fade(layer, alpha)
  local windows = Object.Find(layer)
  local group = windows:Get("Group") or windows:Add("Group")
  group.alpha = alpha
end

local function makeRoom()
  local isOn = next(places) ~= nil
  fade("FixedWindows", isOn and 0 or 1)
  fade("NormalWindows", places[WindowID.GetItem] and 0 or 1)
  local sun = Object.Find("SunLight")
  local clock = sun and sun:Get("SunRiseView") -- sets the yard's light in each frame
  if clock then clock:SetEnabled(not isOn) end
end

function Vista.End(window)
  local place = places[window]
  if not place then return end
  places[window] = nil
  if alive(place) then place:Destroy() end
  makeRoom()
end

-- Shows a copy of the template until the window closes.
function Vista.Show(window, template)
  if places[window] then return end
  local sun = Object.Find("SunLight")
  local place = Object.CopyTemplate(template)
  places[window] = place
  UIWindows.FitCamera(place:FindChild("Eye"):Get("Camera"))
  if sun then place:Get("Daylight"):SetHour(sun:Get("Daylight").hour) end
  makeRoom()
  start(function()
    wait() -- the window may be about to open
    wait(function() return places[window] ~= place or not UIWindows.IsVisible(window) end)
    if places[window] == place then Vista.End(window) end
  end)
end

function Vista.Start()
  replace(NightDefenceResultCtrl, "NormalState", function(self)
    Vista.Show(WindowID.NightDefenceResultPanel, "Scene/Sunrise")
    original(self)
  end)
  -- The camera must be the player's again before the day is restored.
  replace(NightDefenceResultCtrl, "EndOKButtonCallBack", function(self)
    Vista.End(WindowID.NightDefenceResultPanel)
    original(self)
  end)
  replace(GetItemCtrl, "showItem", function(self, received)
    Vista.Show(WindowID.GetItem, "Scene/LoadBed")
    local size = math.max(1, math.min(1.8, 6 / (self.itemCont + #received))) -- a few things are shown larger
    Object.Find("GetItemPanel"):FindBelow("Lines_n").localScale = {size, size, 1}
    original(self, received)
  end)
end

return Vista
