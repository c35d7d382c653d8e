// RoleStateView is the older strip of heroes: a row for each job, and for the outing that is about to start. It is not
// a registered window: scripts place UIPanel/RoleStateStrip. There it also counts down a lesson's job.
#pragma once

#include "game/data/buildings/BuildingRecords.h"
#include "game/data/heroes/NpcMsgBase.h"
#include "game/framework/ui/UIPanel.h"

namespace game {

class RoleStateItem : public Component {
 public:
  TaskType m_taskType = TaskType::None;
  std::string m_eventGUID;  // of the building, or of the dog's errand
  int heroID = 0;
  std::shared_ptr<BuildingProcessNet> progress;
  bool isFinish = false;
  int left_pve = 0;  // seconds until the outing starts
  FIELDS(RoleStateItem, m_taskType, m_eventGUID, heroID, progress, isFinish, left_pve)

  void InitRoleStateItem(int roleId, TaskType taskType, const std::string& eventGUID, int messageId);
  void OnUpdate();  // called once a second
  void UpdateTimeProcess(float leftTime, float usedTime);
  void UpdateTime_PVE(int second);
  void UpdateReadyCount(int readyCount, int allCount);
  std::string FormatTime(int leftTime) const;
  void BtnCallBack();

  void OnCreated() override { CallAfter(1, Act<&RoleStateItem::OnUpdate>(this), 1); }

 private:
  std::string TaskName(int messageId) const;
  void CallOff();
};

class RoleStateView : public UIPanel {
 public:
  bool isTeach = false;  // the lesson's countdown runs
  float currTime = 0, targetTime = 0;
  int m_pvpeRoleId = 0;  // the hero who is about to leave, and the kind of outing
  TaskType m_pvpe = TaskType::None;
  FIELDS(RoleStateView, isTeach, currTime, targetTime, m_pvpeRoleId, m_pvpe)

  void InitRoleStateList();

  void OnCreated() override;
  void OnFrame() override;

 private:
  void CountReady(int ready, int all);
  void TeachTime(float seconds, int textId);
};

}  // namespace game
