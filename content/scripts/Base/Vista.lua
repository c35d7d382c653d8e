-- Vista shows a place behind a window that is a picture more than a form:
--
--   the gate with who sleeps and who stands watch, behind the question at dusk
--   the yard at sunrise, behind the night's report
--   the pickup's load bed, under what an outing has brought home
--
-- A place is a template with a camera, "Eye", and a light of its own. The HUD makes room for it.
local Vista = {}

-- The second one is called when the player has read that a night was missed.
local SHOW_THE_REPORT = {"NormalState", "ReConnectOKButtonCallBack"}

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

-- Gives the camera back at once: what follows may move it.
function Vista.End(window)
  local place = places[window]
  if not place then return end
  places[window] = nil
  if alive(place) then
    place.active = false
    place:Destroy()
  end
  makeRoom()
end

-- Shows a copy of the template until the window closes, and returns it; nothing if the window has its place already. The
-- eye does not see what is on its own layer, unless that is the default one.
function Vista.Show(window, template)
  if alive(places[window]) then return end
  for other in pairs(places) do -- it may have closed in this same frame
    if not UIWindows.IsVisible(other) then Vista.End(other) end
  end
  local place = Object.CopyTemplate(template)
  places[window] = place
  local eye = place:FindChild("Eye")
  local camera = eye:Get("Camera")
  if eye.layer ~= 0 then camera.cullingMask = camera.cullingMask & ~(1 << eye.layer) end
  UIWindows.FitCamera(camera)
  makeRoom()
  start(function()
    wait() -- the window may be about to open
    wait(function() return places[window] ~= place or not UIWindows.IsVisible(window) end)
    if places[window] == place then Vista.End(window) end
  end)
  return place
end

-- The load bed stands in the light of the hour.
local function showLoadBed()
  local sun = Object.Find("SunLight")
  local place = Vista.Show(WindowID.GetItem, "Scene/LoadBed")
  if place and sun then place:Get("Daylight"):SetHour(sun:Get("Daylight").hour) end
end

-- The things share the load bed. A few are shown larger, and from 13 on they lie closer together: it has room for 24.
local function layOut(count)
  local isFull = count > 12
  local size = isFull and 0.83 or math.max(1, math.min(1.8, 6 / count))
  local columns = math.max(1, math.min(count, isFull and 8 or 6))
  local rows = math.max(1, math.min(math.ceil(count / columns), 3))
  local width, height = 1250 / size, 584 / size
  local lines = Object.Find("GetItemPanel"):FindBelow("Lines_n")
  lines.localScale = {size, size, 1}
  local room = lines:Get("Rectangle")
  room.width = width + 50
  room.maxSize = {1920, height}
  local places = lines:FindBelow("Content_c"):Get("GridLayout")
  places.count = columns
  places.cellSize = {math.min(300, width / columns - 4), math.min(268, height / rows - 4)}
end

function Vista.Start()
  replace(NightDefenceModelCtrl, "CameraNightModuel", function(self)
    original(self)
    Vista.Show(WindowID.NightDefenceModelPanel, "Scene/Watch")
  end)
  replace(NightDefenceModelCtrl, "StartCameraGestureCtrl", function(self)
    Vista.End(WindowID.NightDefenceModelPanel)
    original(self)
  end)
  for _, method in ipairs(SHOW_THE_REPORT) do
    replace(NightDefenceResultCtrl, method, function(self)
      Vista.Show(WindowID.NightDefenceResultPanel, "Scene/Sunrise")
      original(self)
    end)
  end
  replace(NightDefenceResultCtrl, "EndOKButtonCallBack", function(self)
    Vista.End(WindowID.NightDefenceResultPanel)
    original(self)
  end)
  replace(GetItemCtrl, "showItem", function(self, received)
    showLoadBed()
    layOut(self.itemCont + #received)
    original(self, received)
  end)
end

function Vista.Stop()
  for window in pairs(places) do Vista.End(window) end
  for _, method in ipairs({"CameraNightModuel", "StartCameraGestureCtrl"}) do replace(NightDefenceModelCtrl, method, nil) end
  for _, method in ipairs(SHOW_THE_REPORT) do replace(NightDefenceResultCtrl, method, nil) end
  replace(NightDefenceResultCtrl, "EndOKButtonCallBack", nil)
  replace(GetItemCtrl, "showItem", nil)
end

return Vista
