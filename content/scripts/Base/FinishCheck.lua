-- A building whose construction or tearing down has been counted to its end is not finished until the server says so.
-- In the motel this asks once a second; an answer of "not yet" sets the job's clock again.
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
