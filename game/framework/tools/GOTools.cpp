#include "game/framework/tools/GOTools.h"

#include "engine/scene/Layers.h"
#include "game/Common.h"

namespace game {

std::vector<Object*> GOTools::FindGOListWithTag(const std::string& tag) {
  HOOK(&GOTools::FindGOListWithTag, tag);
  return World::Current().FindAllByTag(tag);
}

bool GOTools::InLayerMask(const Object* go, uint32_t layers) {
  HOOK(&GOTools::InLayerMask, go, layers);
  return go && Layers::Contains(layers, go->layer);
}

void GOTools::AddEvent(Object* go, ui::EventKind type, const EventAction& call) {
  HOOK(&GOTools::AddEvent, go, type, call);
  if (go && call) go->GetOrAdd<EventTrigger>().On(type).Add(call);
}

}  // namespace game
