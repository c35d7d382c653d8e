/*
 * Finds objects and components by tag or class, tests layers and attaches event actions. Scripts
 * cannot give a template argument, so ForScripts repeats the templates with the class as text, and
 * both kinds start their tag searches from FindGOListWithTag.
 */
#include "game/framework/tools/GOTools.h"

#include "engine/scene/ComponentCast.h"
#include "engine/scene/Layers.h"
#include "game/Common.h"

namespace game {
namespace {

// ForScripts has the templates in the form in which scripts call them: with the class last.
struct ForScripts {
  // With no type known at compile time, it takes the components as their base type and filters
  // them by class name.
  static std::vector<Component*> FindComponentsWithTag(const std::string& tag, const std::string& className) {
    std::vector<Component*> found;
    for (const Object* object : GOTools::FindGOListWithTag(tag))
      for (Component* component : object->GetAll<Component>())
        if (IsA(*component, className)) found.push_back(component);
    return found;
  }

  static std::vector<Component*> FindComponentWithTag(const std::string& tag, const std::string& className) {
    std::vector<Component*> found;
    for (const Object* object : GOTools::FindGOListWithTag(tag))
      if (Component* first = object->Get(className)) found.push_back(first);
    return found;
  }

  // It gathers components of every class before filtering, so its cost grows with the whole world,
  // not with the matches.
  static std::vector<Component*> FindActive(const std::string& className) {
    std::vector<Component*> found = World::Current().FindAllByType<Component>();
    std::erase_if(found, [&className](const Component* component) { return !IsA(*component, className); });
    return found;
  }
};

const bool kGOToolsExposed =
    script::Expose<&ForScripts::FindComponentsWithTag, &ForScripts::FindComponentWithTag, &ForScripts::FindActive>(
        "GOTools");

}  // namespace

std::vector<Object*> GOTools::FindGOListWithTag(const std::string& tag) {
  HOOK(&GOTools::FindGOListWithTag, tag);
  return World::Current().FindAllByTag(tag);
}

// A null object is in no layer.
bool GOTools::InLayerMask(const Object* go, uint32_t layers) {
  HOOK(&GOTools::InLayerMask, go, layers);
  return go && Layers::Contains(layers, go->layer);
}

// Repeated calls add to the same trigger, and an empty action does not even create one.
void GOTools::AddEvent(Object* go, ui::EventKind type, const EventAction& call) {
  HOOK(&GOTools::AddEvent, go, type, call);
  if (go && call) go->GetOrAdd<EventTrigger>().On(type).Add(call);
}

}  // namespace game
