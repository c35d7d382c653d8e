-- Refuel adds a button to the water pump's window, which opens the panel to fill the pump's tank.
local Refuel = {}

local function openPanel()
  local pump = Face.facade():RetrieveModel(WaterPump_Model).buildingGUID
  local buildings = GameData.Dynamic().netBuildings.buildingsInfo.allBuildings
  MsgCenter.SendMsgParam(AddFuelPanel.Show, {BuildFunc.Make, BuildFunc}, {buildings[pump], BuildingNet})
end

function Refuel.Start()
  replace(WaterPumpEnter_View, "Initial", function(self)
    base(self, "Initial")
    self:AddButtonLisenter("RefuelBtn", openPanel)
  end)
end

function Refuel.Stop()
  replace(WaterPumpEnter_View, "Initial", nil)
end

return Refuel
