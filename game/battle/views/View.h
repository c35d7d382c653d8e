// View is what the figures of players and monsters share: a scene object that stands for an entity.
#pragma once

#include "game/battle/entities/Views.h"

namespace game {

class AttackService;
class InputService;
class LagService;
class Services;
class ToolsService;

// The camera does not see this layer.
inline constexpr const char* kUnseenLayer = "ForgeUse";

class View : public Component, public virtual IView {
 public:
  Ref<Entry> link;  // the entity, from Link to Unlink
  FIELDS(View, link)

  Vec3 position() const override;
  Vec3 rotation() const override;
  void set_position(Vec3 value) override;
  void set_rotation(Vec3 value) override;

  virtual void Init(Services& services);
  void Show() override;
  void Hide() override;
  void Link(Entry& entity) override;
  void Unlink() override;
  virtual void onShown();
  virtual void onHidden();  // destroys the object

  Object* Figure() override { return &Owner(); }

 protected:
  Ref<InputService> input;
  Ref<LagService> lags;
  Ref<ToolsService> tools;
  Ref<AttackService> attack;
};

}  // namespace game
