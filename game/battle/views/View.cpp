#include "game/battle/views/View.h"

#include "game/battle/input/InputService.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/rules/AttackService.h"
#include "game/battle/rules/ToolsService.h"

namespace game {

Vec3 View::position() const {
  HOOK_AS("View.get_position", &View::position, this);
  return Owner().Position();
}

Vec3 View::rotation() const {
  HOOK_AS("View.get_rotation", &View::rotation, this);
  return Owner().Forward();
}

void View::set_position(Vec3 value) {
  HOOK(&View::set_position, this, value);
  Owner().SetPosition(value);
}

void View::set_rotation(Vec3 value) {
  HOOK(&View::set_rotation, this, value);
  if (value != Vec3{}) Owner().SetRotation(Quat::LookRotation(value));
}

void View::Init(Services& services) {
  HOOK(&View::Init, this, services);
  input = dynamic_cast<InputService*>(services.GetService<IInputService>());
  lags = services.GetService<LagService>();
  tools = services.GetService<ToolsService>();
  attack = services.GetService<AttackService>();
}

void View::Show() {
  HOOK(&View::Show, this);
  onShown();
}

void View::Hide() {
  HOOK(&View::Hide, this);
  onHidden();
}

void View::Link(Entry& entity) {
  HOOK(&View::Link, this, entity);
  link = &entity;
}

void View::Unlink() {
  HOOK(&View::Unlink, this);
  link = nullptr;
}

void View::onShown() {
  HOOK(&View::onShown, this);
}

void View::onHidden() {
  HOOK(&View::onHidden, this);
  Destroy(&Owner());
}

TYPES(View);
LIVE_FIELDS(View, input, lags, tools, attack);

}  // namespace game
