-- RoadMap draws on the paper of a drive's map: a dark road under each route, whose dashes are its lane marks, and a
-- pencil line over the way that the van has come.
local RoadMap = {}

-- Both lines are drawn much too large and scaled down, so that their dashes run together.
local ROAD = {name = "Roads_n", scale = 0.25, width = 23, color = Color(0.13, 0.12, 0.16, 1)}
local PENCIL = {name = "Pencil_n", scale = 0.1, width = 6, color = Color(0.25, 0.22, 0.28, 1), size = 1000}

-- What has been driven, in places on the paper. It is kept here, because the map ends with its scene.
local driven = {points = {}, stops = {}}

local function canvasOf(map, look)
  return map:Owner():Parent():FindBelow(look.name):Get("LineCanvas")
end

local function isMap(canvas) return canvas:Owner().name == "LineCanvas" end

local function ink(canvas, look)
  for _, line in pairs(canvas.lineList) do
    line.width = look.width / look.scale
    line.color = look.color
  end
end

local function drawPencil(map)
  local pencil = canvasOf(map, PENCIL)
  pencil:DeletLine()
  ink(pencil, PENCIL)
  local unit = PENCIL.scale * PENCIL.size
  for i, place in ipairs(driven.points) do pencil:SetPosition(0, i, 0.5 + place.x / unit, 0.5 + place.y / unit) end
  for i, place in ipairs(driven.stops) do
    local tick = map.Maps:FindBelow("Been" .. i .. "_n")
    if not tick then return end
    tick:SetActive(true)
    tick:Get("Rectangle"):SetAnchoredPosition(place)
  end
end

function RoadMap.Start()
  replace(LineCanvas, "SetPosition", function(self, line, count, x, y)
    original(self, line, count, x, y)
    if not isMap(self) then return end
    original(canvasOf(self, ROAD), line, count, 0.5 + (x - 0.5) / ROAD.scale, 0.5 + (y - 0.5) / ROAD.scale)
  end)
  replace(LineCanvas, "DeletLine", function(self)
    original(self)
    if not isMap(self) then return end
    local roads = canvasOf(self, ROAD)
    original(roads)
    ink(roads, ROAD)
  end)
  replace(CameraDrawLine, "StartGame", function(self, car, middle)
    original(self, car, middle)
    local id = GameData.Dynamic().netDungeonData.dungeonInfo.dungeonGUID
    if driven.id ~= id then driven = {id = id, points = {}, stops = {}} end
    drawPencil(self.lineCanvas)
  end)
  replace(CameraDrawLine, "ChangeNextPoint", function(self)
    local wasMoving = self.isMove
    original(self)
    if wasMoving or not self.isMove then return end
    local map = self.lineCanvas
    local size, paper = map.mask:Size(), map.Maps:Get("Rectangle"):AnchoredPosition()
    for _, step in pairs(self.playerPoint.wayToHear) do
      table.insert(driven.points, {x = (step.x - 0.5) * size.x - paper.x, y = (step.y - 0.5) * size.y - paper.y})
    end
    drawPencil(map)
    table.insert(driven.stops, driven.points[#driven.points]) -- ticked off on the next map
  end)
end

function RoadMap.Stop()
  for _, method in ipairs({"SetPosition", "DeletLine"}) do replace(LineCanvas, method, nil) end
  for _, method in ipairs({"StartGame", "ChangeNextPoint"}) do replace(CameraDrawLine, method, nil) end
end

return RoadMap
