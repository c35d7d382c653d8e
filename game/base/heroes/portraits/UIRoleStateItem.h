// UIRoleStateItem is one hero's portrait on the main screen. It shows the hero's job, or counts down to the hero's
// outing. The face and its marks are always visible; the words unfold when they change, and under the pointer.
#pragma once

#include "game/data/heroes/HeroAttribute.h"
#include "game/data/tables/TxT.h"

namespace game {

class UIRoleStateItem : public Component {
 public:
  std::shared_ptr<HeroAttribute> roleData;
  TaskType task = TaskType::None;  // the outing that the hero waits for
  float cacheTime = 0;
  int nowTime = 0;        // seconds counted so far
  bool isUpdate = false;  // the portrait counts, and ignores refreshes
  FIELDS(UIRoleStateItem, roleData, task, cacheTime, nowTime, isUpdate)

  void Refresh(const std::shared_ptr<HeroAttribute>& hero, TaskType type);
  bool IsPVPE() const;
  std::optional<TxT> JobName() const;  // the name of a job that can be paused

  void PushCallBack();  // pauses the job, or calls the outing off
  void WorkCallBack();  // takes the job up again
  void CancelPVPE();    // only ends the counting
  void CancelPVE();
  void CancelPVP();

  void OnFrame() override;

 private:
  void CountSecond();
  void ShowCount(int count, int of);
  void ShowCompany() const;
  void ShowState();
  void Unfold();
  bool IsHurt() const;
  bool IsHungry() const;
  std::string StateLine() const;
  void CallOff();
  template <class CareRequest, class AgentRequest>
  void SendForJob() const;

  std::string told_;    // the state line that was unfolded last
  float tellsFor_ = 0;  // seconds for which the words stay unfolded
};

}  // namespace game
