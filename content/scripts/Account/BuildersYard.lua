-- BuildersYard adds a button to the building plan. It is the only way to the builder's yard, which sells materials.
local BuildersYard = {}

local SHOP = 3

local function visit()
  local request = GetShopItemsRequest()
  request.shopID = SHOP
  if not request:Request() then return end
  start(function()
    local known = function() return GameData.Dynamic().netDepot.shopInfo:GetShopNetData(SHOP) end
    if not pcall(waitUntil, known, 10, "the builder's yard") then return end -- the session reports a lost line
    if not UIWindows.IsVisible(WindowID.BuildItemListPanel) then return end -- the player has closed the plan
    MsgCenter.SendMsgParam(UIShop.Show, {SHOP, "int"})
  end)
end

function BuildersYard.Start()
  replace(BuildItemListPanel_View, "Initial", function(self)
    base(self, "Initial")
    self:GetGOComponent("txt_Yard", Text).text = TxTExtensions.txt(23703)
    self:AddButtonLisenter("YardBtn", visit)
  end)
end

function BuildersYard.Stop()
  replace(BuildItemListPanel_View, "Initial", nil)
end

return BuildersYard
