// CommonTriggerFun passes on the events of the triggers that designers name in an NPC's components.
#pragma once

#include "engine/physics/TriggerRelay.h"
#include "game/offline/Names.h"

namespace game::offline {

class CommonTriggerFun : public TriggerRelay {
 public:
  using Listener = Action<Collider*>;
  FIELDS(CommonTriggerFun)

  // Both do nothing if `trigger` is null.
  static void Listen(Ref<Object> trigger, const Listener& enter, const Listener& exit = {});
  static void Forget(Ref<Object> trigger, const Listener& enter, const Listener& exit = {});

  // Serve passes the triggers' events of the unit's object on to its EnterTrigger, ExitTrigger and StayTrigger.
  template <class Unit>
  static CommonTriggerFun* Serve(Unit& unit) {
    auto& relay = unit.Owner().template GetOrAdd<CommonTriggerFun>();
    relay.entered.AddOnce(Act<&Unit::EnterTrigger>(&unit));
    relay.exited.AddOnce(Act<&Unit::ExitTrigger>(&unit));
    relay.stayed.AddOnce(Act<&Unit::StayTrigger>(&unit));
    return &relay;
  }

  Signal<Collider*>& Act_EnterTrigger();
  Signal<Collider*>& Act_ExitTrigger();
  Signal<Collider*>& Act_StayTrigger();
};

inline constexpr std::string_view kHeroName = "player";

bool IsHero(const Collider* other);
// "player" means the hero, "self" the given object; anything else is an object's name.
bool IsMeant(std::string_view who, const Collider* other, const Object* self = nullptr);

// If a field should name an object in the scene but names a template, BringIntoScene replaces it by a copy.
// MakeTemplate does the reverse.
void BringIntoScene(Ref<Object>& object);
void MakeTemplate(Ref<Object>& object);

Object& AddTriggerBox(Object& parent, std::string name, Vec3 center, Vec3 size);

}  // namespace game::offline
