#include "game/framework/tools/GOTools.h"

#include "engine/scene/Layers.h"

namespace game {
namespace {

const bool kGOToolsExposed = script::Expose<&GOTools::FindGOListWithTag, &GOTools::InLayerMask, &GOTools::AddEvent>();

}  // namespace

std::vector<Object*> GOTools::FindGOListWithTag(const std::string& tag) {
  return World::Current().FindAllByTag(tag);
}

bool GOTools::InLayerMask(const Object* go, uint32_t layers) {
  return go && Layers::Contains(layers, go->layer);
}

void GOTools::AddEvent(Object* go, ui::EventKind type, const EventAction& call) {
  if (go && call) go->GetOrAdd<EventTrigger>().On(type).Add(call);
}

}  // namespace game
