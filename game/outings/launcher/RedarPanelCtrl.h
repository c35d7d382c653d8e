// The controller of the board: the open mission, the chosen hero and the gear, and the launch of each kind of mission.
#pragma once

#include "game/data/heroes/NpcMsgBase.h"
#include "game/data/tables/rows/Outings.h"
#include "game/outings/launcher/ArmChoice.h"

namespace game {

class RedarPanelView;

class RedarPanelCtrl : public Hookable {
 public:
  int sRId = 1001;  // id of the chosen hero; 0 for none
  std::shared_ptr<MarchMissionFix> m_marchMission;
  int start_lowestGas = 0, playerCount = 0;

  Dictionary<WeaponFactoryItemType, std::string> chooseArmDic;  // GUIDs; empty for an empty slot
  Dictionary<WeaponFactoryItemType, ArmChooseBtnData> armBtnDic;
  std::vector<std::shared_ptr<ArmChooseData>> listGO;
  std::vector<PowerData> maxW, maxS, maxB, maxH;
  FIELDS(RedarPanelCtrl, sRId, m_marchMission, start_lowestGas, playerCount, chooseArmDic, armBtnDic, listGO, maxW,
         maxS, maxB, maxH)

  explicit RedarPanelCtrl(RedarPanelView& view);

  // The board.
  void InitView();
  void FillAnew();  // keeps the player's choices where possible
  void InitTaskList();
  bool HaveTast(int missionID) const;  // whether that mission is under way
  void ShowDetailInfo(const MarchMissionFix& mission);
  void SetSelectRoleId(int heroId);
  void CheckRoleId();
  void CheckGoBtn();
  void SetGoBtn(bool shown);
  std::string FormatTime(int seconds) const;
  ItemInfo ConvertResouceData(const std::string& text) const;
  void ShowScanTaskIcon(const MarchMissionFix& mission);  // only scripts fill this in
  static int TicketCount();

  // The gear.
  void InitArmAbout();
  void InitEquipPanel();
  void OnWeaponBtnClick();
  void OnShoesBtnClick();
  void OnBodyBtnClick();
  void OnHandBtnClick();
  void UpdateWeaponList(WeaponFactoryItemType slot);
  void ChangeEquip(WeaponFactoryItemType slot, const std::string& guid, int point);
  void OffEquip(WeaponFactoryItemType slot);
  void ListSetMaxPointArm();
  int ArmPoint(ArmWeaponType type, const ArmData& arm, const ArmCommonFix& row) const;

  // The launches.
  void GoBtnCallBack();
  void OnJoinButtonClick();
  void OnJoinPVE();
  void OnJoinTeachPve();
  void OnJoinOffLine();
  void OnJoinOffLineMap();
  bool PVEOutAvailable();
  int PlayerCount();

 private:
  kit::Node Window() const;
  std::vector<std::string> ChosenArms() const;
  bool MayTake(const ArmCommonFix& arm) const;
  std::vector<PowerData> ArmsToTake(WeaponFactoryItemType slot) const;  // for the chosen hero, the best first
  void SayWhatThereIs() const;
  bool IsListed(const MarchMissionFix& mission) const;
  std::vector<std::shared_ptr<MarchMissionFix>> ListedMissions() const;
  void ShowTickets();
  void ListMissions();
  void OpenFirstMission();
  void ShowHeroes();  // keeps the chosen hero while that hero is free
  std::string WhyNot() const;
  std::string LastCall() const;  // how long heroes may still set out; empty while there is time enough
  void OpenList(WeaponFactoryItemType slot);
  void RevealChosen(WeaponFactoryItemType slot);
  void ShowArmsAnew();
  void InitEquipList(bool shown);
  void MarkRows();
  void SendToPortal(TaskType task, NpcAiState state);

  RedarPanelView& view_;
};

}  // namespace game
