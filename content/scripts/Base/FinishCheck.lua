-- FinishCheck asks the server once a second about each construction and each tearing down whose time is up in the game,
-- because only the server finishes them. The answer "not yet" brings the time that is left.
local FinishCheck = {}

local function isCountedOut(building)
  for _, job in pairs(building.progressDict) do
    if job.buildLeftTime > 0 then return false end
  end
  return true
end

local function check(building)
  local state = building.status
  if state ~= BuildState.Building and state ~= BuildState.Tearing then return end
  if not isCountedOut(building) then return end
  local request = BuildTimeCheckRequest()
  request.buildingGUID = building.buildingGUID
  request:Request(state)
end

function FinishCheck.Watch()
  while true do
    wait(1)
    for _, building in pairs(GameData.Dynamic().netBuildings.buildingsInfo.allBuildings) do check(building) end
  end
end

return FinishCheck
