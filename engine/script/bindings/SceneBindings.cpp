// SceneBindings exposes what scripts see of objects, components, scenes and the world.
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/script/Hook.h"

namespace engine::script {
namespace {

// ForObjects has methods that are templates, overloaded or have default arguments, in the form that scripts call.
struct ForObjects {
  static Object& Create(const std::string& name, Object* parent) {
    return parent ? parent->AddChild(name) : Object::Create(name);
  }
  static Object* Find(std::string_view nameOrPath) { return World::Current().FindByName(nameOrPath); }
  static Object* FindByTag(std::string_view tag) { return World::Current().FindByTag(tag); }
  static Component* Add(Object& object, std::string_view typeName) { return object.Add(typeName); }
  static Component* Get(const Object& object, std::string_view typeName) { return object.Get(typeName); }
  static Object& Copy(const Object& source, Object* parent) { return engine::Copy(source, parent); }
  static void Destroy(Object& object, std::optional<float> delay) { engine::Destroy(&object, delay.value_or(0)); }
  static void LookAt(Object& object, Vec3 target) { object.LookAt(target); }
  static void SetParent(Object& object, Object* parent, std::optional<bool> keepWorldPlacement) {
    object.SetParent(parent, keepWorldPlacement.value_or(true) ? Keep::World : Keep::Local);
  }
};

struct ForComponents {
  static void Destroy(Component& component) { engine::Destroy(&component); }
  static Object* Owner(const Component& component) { return component.HasOwner() ? &component.Owner() : nullptr; }
};

const bool kSceneBindingsExposed[] = {
    Expose<&ForObjects::Create, &ForObjects::Find, &ForObjects::FindByTag, &ForObjects::Add, &ForObjects::Get,
           &ForObjects::Copy, &ForObjects::Destroy, &ForObjects::LookAt, &ForObjects::SetParent, &CopyTemplate>(
        "Object"),
    Expose<&Object::IsActive, &Object::IsActiveSelf, &Object::SetActive, &Object::KeepAcrossScenes, &Object::CallByName,
           &Object::Parent, &Object::Path, &Object::AddChild, &Object::ChildCount, &Object::Child, &Object::Children,
           &Object::FindChild, &Object::FindBelow, &Object::SiblingIndex, &Object::SetSiblingIndex,
           &Object::LocalPosition, &Object::SetLocalPosition, &Object::LocalRotation, &Object::SetLocalRotation,
           &Object::LocalScale, &Object::SetLocalScale, &Object::Position, &Object::SetPosition, &Object::Rotation,
           &Object::SetRotation, &Object::Forward>(),
    Expose<&ForComponents::Destroy, &ForComponents::Owner>("Component"),
    Expose<&Component::TypeName, &Component::IsEnabled, &Component::SetEnabled, &Component::Run,
           &Component::StopRoutines>(),
    Expose<&RoutineHandle::IsRunning, &RoutineHandle::Stop, &Operation::IsDone, &Operation::Progress>(),
    Expose<&Scenes::Load, &Scenes::LoadAsync, &Scenes::Exists, &Scenes::IsSwitching, &Scenes::ActiveName,
           &Scenes::RootObjects, &Scenes::Loaded>(),
    Expose<&World::Current, &World::Root, &World::LivingObjects, &World::SetPaused, &World::IsPaused,
           &World::RequestQuit>(),
};

}  // namespace
}  // namespace engine::script
