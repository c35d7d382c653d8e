// The spots of a lesson at which the avatar can do something.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/account/goals/GuideLine.h"
#include "game/base/yard/WorkSpot.h"
#include "game/tutorial/lesson/TeachBuildData.h"

namespace game {

// TeachBuildTrigger is the spot beside a building. It offers the building's job, and fills the bar over the building.
class TeachBuildTrigger : public WorkSpot, public TriggerListener, public IProgressBar {
 public:
  std::shared_ptr<TeachBuildData> data;
  FIELDS(TeachBuildTrigger, data)

  void Use() override;
  void Finish();  // shows what the job has changed, and stops offering it
  void OnCreated() override;
  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;

  Vec3 ScreenPoint() const override;
  float Progress() const override;
  int LeftTime() const override;  // the time for the whole job
  int ShownTime() const override;
  bool LayerHide() const override {
    HOOK_INLINE(&TeachBuildTrigger::LayerHide, this);
    return false;
  }
  BuildState State() const override {
    HOOK_INLINE(&TeachBuildTrigger::State, this);
    return BuildState::Building;
  }
  int RoleId() const override {
    HOOK_INLINE(&TeachBuildTrigger::RoleId, this);
    return 0;
  }

 private:
  void Offer(bool open);
};

// FixTrigger is the spot where the player gets repair kits.
class FixTrigger : public WorkSpot, public TriggerListener {
 public:
  std::vector<TeachRepairItem> list;
  FIELDS(FixTrigger, list)

  void Use() override;
  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;

 private:
  void Offer(bool open);
};

// SpotSign is the sign over a spot. While the lesson waits for the player, a line on the ground leads there.
class SpotSign : public Component {
 public:
  FIELDS(SpotSign)

  void OnFrame() override;
  void OnDisabled() override;

 private:
  std::optional<GuideLine> line_;
};

// WayOutTrigger is the drain in the basement. An avatar who walks there wants to go out, so the player need not look
// for the button.
class WayOutTrigger : public WorkSpot, public TriggerListener {
 public:
  FIELDS(WayOutTrigger)

  void Use() override;
  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;
};

}  // namespace game
