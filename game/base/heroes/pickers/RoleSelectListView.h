// RoleSelectListView is the list of heroes that PersonManager makes for one job. It is not a registered window, and is
// destroyed when it closes.
#pragma once

#include "game/base/heroes/pickers/PersonManager.h"
#include "game/framework/ui/UIBases.h"

namespace game {

class RoleSelectListView : public UIBases {
 public:
  bool simpleModel = false;  // the list is part of another panel, and shows itself
  FIELDS(RoleSelectListView, simpleModel, m_personIDList, canSelectPersonIDList, m_isShowAutoBtn, m_workCount, job_)

  void SetContent(const PersonOKCallback& callback, bool isShowAutoBtn, int workCount, BuildFunc buildFunc,
                  const std::shared_ptr<BuildingNet>& buildInfo, const std::vector<int>& roleIdList);
  void InitPersonList(const std::vector<int>& personIDList);
  void DoSelectPerson(bool isAdd, int roleId);
  void SetCanAutoSelectPerson(int roleId);
  void AutoSelectPerson();

  void SelectPersonOkCallBack();
  void AutoBtnCallBack();
  void CloseBtnCallBack();

  PanelTables Tables() override;
  void OnCreated() override;
  void OnStarted() override;

 private:
  void Show();
  void Close();
  void Add(int roleId) { DoSelectPerson(true, roleId); }
  void Remove(int roleId) { DoSelectPerson(false, roleId); }
  void ShowTicks();
  void Answer(EPersonSelectBtn button, std::vector<int> heroIds);

  std::vector<int> m_personIDList;         // in the order in which they were chosen
  std::vector<int> canSelectPersonIDList;  // the heroes whose rows can be chosen
  PersonOKCallback m_callback;
  bool m_isShowAutoBtn = false;  // for scripts; the job decides whether the button is shown
  int m_workCount = 1;
  RoleSelectParameter job_;
  std::vector<Ref<class PersonItem>> rows_;
};

// PersonItem is the row of one hero.
class PersonItem : public Component {
 public:
  int m_roleId = 0;
  bool m_bIsLock = false, m_bIsBusy = false, m_bIsRadiation = false;
  FIELDS(PersonItem, m_roleId, m_bIsLock, m_bIsBusy, m_bIsRadiation)

  // `forTreatment`: radiation does not keep the hero from being chosen.
  void InitPersonItem(int roleId, bool forTreatment);
  void OnValueChanged(bool bSelect);
  void SetToggleSelect(bool selected);
  void SetToggleInteract(bool interactable);

 private:
  bool forTreatment_ = false;
  bool selected_ = false;
};

}  // namespace game
