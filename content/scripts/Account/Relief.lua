-- Relief adds a button to the signal tower's window, which opens the calls for relief. It also asks for the other
-- players' calls, so that the list stays up to date.
local Relief = {}

local function openCalls()
  UIWindows.LeadOn(WindowID.ConstructControl_SignalTower, function()
    UIWindows.OpenWindow(WindowID.BuildReliefPanel)
  end)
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
