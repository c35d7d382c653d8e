-- Armoury adds the buttons that lead to the arms and the emblems: one in the weapon cabinet's window, one on the hero
-- sheet, and one on the mission board, where the player can compare a hero's attributes before a match.
local Armoury = {}

local OPEN_THE_CABINET = 17013

local function openCabinet()
  AudioController.Instance():PlayClipOneShot(1001)
  UIWindows.LeadOn(WindowID.ConstructControl, function() MsgCenter.SendMsgEasy(ArmDepot.Show) end)
end

local function openEmblems(hero)
  UIWindows.LeadOn(WindowID.RoleInfoPanel_NEW, function() MsgCenter.SendMsgEasy(EmblemUI.Show) end)
  Object.Find("EmblemPanel"):Get(EmblemView):ChooseRole(hero)
end

local function openLoadout(board)
  local choice = board.ctrl
  local place = RelayGameUtil.MissionIDToGSID(choice.m_marchMission.SceneID)
  GameData.Dynamic().netClient.relayInfo.targetGSID = place
  local match = ToPvPData()
  match.roleId = choice.sRId
  match.missionId = RelayGameUtil.GSIDToMissionID(place)
  match.playerCount = choice:PlayerCount()
  match.arms = choice.chooseArmDic
  UIWindows.ReadyWindow(WindowID.Equip)
  MsgCenter.SendMsgEasy(EquipArmUI.Show, match)
end

-- Other buildings without a job share the weapon cabinet's window, so the button is hidden for them.
local function offerCabinet(window)
  local button = window:Owner():FindBelow("btn_Open")
  if not button then return end
  local building = Face.facade():ModifyModel(Construct_Model).InteractTarget
  button.active = building ~= nil and building.buildingID == BuildType.WeaponCabinet
  button:FindBelow("txt_Open"):Get(Text).text = TxTExtensions.String(OPEN_THE_CABINET)
  local clicked = button:Get(Button).clicked
  clicked:Remove(openCabinet)
  clicked:Add(openCabinet)
end

function Armoury.Start()
  replace(ConstructControl_View, "Activate", function(self, args)
    base(self, "Activate", args)
    offerCabinet(self)
  end)
  replace(RoleInfoView_New, "Initial", function(self)
    base(self, "Initial")
    self:AddButtonLisenter("EmblemsBtn", function() openEmblems(self.currRoleId) end)
  end)
  replace(RedarPanelView, "Ready", function(self)
    base(self, "Ready")
    self:AddButtonLisenter("LoadoutBtn", function() openLoadout(self) end)
  end)
end

function Armoury.Stop()
  replace(ConstructControl_View, "Activate", nil)
  replace(RoleInfoView_New, "Initial", nil)
  replace(RedarPanelView, "Ready", nil)
end

return Armoury
