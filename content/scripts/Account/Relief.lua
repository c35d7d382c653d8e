-- Leads from the signal tower's window to the calls for relief, and keeps the list of the others' calls fresh.
local Relief = {}

local function openCalls()
  UIWindows.CloseWindow(WindowID.ConstructControl_SignalTower)
  UIWindows.OpenWindow(WindowID.BuildReliefPanel)
end

function Relief.Start()
  replace(SignalTowerEnter_View, "Initial", function(self)
    base(self, "Initial")
    self:GetGOComponent("txt_Relief", Text).text = TxTExtensions.txt(TxT.reliefPanel_title)
    self:AddButtonLisenter("ReliefBtn", openCalls)
  end)
  replace(BuildReliefPanel, "AutoUpdateList", function() QuerySalvationRequest():Request() end)
end

function Relief.Stop()
  replace(SignalTowerEnter_View, "Initial", nil)
  replace(BuildReliefPanel, "AutoUpdateList", nil)
end

return Relief
