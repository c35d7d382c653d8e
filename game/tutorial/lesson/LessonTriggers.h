// The spots of a lesson at which the old man can do something.
#pragma once

#include "engine/physics/Contacts.h"
#include "game/account/goals/GuideLine.h"
#include "game/tutorial/lesson/TeachBuildData.h"

namespace game {

// Beside a building: offers its job, and is the source of the bar over it.
class TeachBuildTrigger : public Component, public TriggerListener, public IProgressBar {
 public:
  std::shared_ptr<TeachBuildData> data;
  FIELDS(TeachBuildTrigger, data)

  void Finish();  // shows what the job has changed, and offers it no more
  void OnCreated() override;
  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;

  Vec3 ScreenPoint() const override;
  float Progress() const override;
  int LeftTime() const override;  // of the whole job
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

// Where repair kits are to be had.
class FixTrigger : public Component, public TriggerListener {
 public:
  std::vector<TeachRepairItem> list;
  FIELDS(FixTrigger, list)

  void OnTriggerEnter(Collider* other) override;
  void OnTriggerExit(Collider* other) override;

 private:
  void Offer(bool open);
};

// The sign over such a spot. While the lesson waits, a line on the ground leads there.
class SpotSign : public Component {
 public:
  FIELDS(SpotSign)

  void OnFrame() override;
  void OnDisabled() override;

 private:
  std::optional<GuideLine> line_;
};

// The drain below stairs: who walks there wants to go out, and need not look for the button.
class WayOutTrigger : public Component, public TriggerListener {
 public:
  FIELDS(WayOutTrigger)

  void OnTriggerEnter(Collider* other) override;
};

}  // namespace game
