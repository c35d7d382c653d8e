/*
 * Keeps a component's children and passes creation, enabling and destruction on to them.
 * `components` lists them by name, with one entry for each class under a name, while owned_ holds
 * those that AddComponent made. Removal runs in a circle: the container calls the child's Delete,
 * whose OnDestroy calls back OnComponentDestroy, and that lowers the count and gives up ownership.
 * Loops over the children use the list that All copies, so the map may change meanwhile.
 */
#include "game/scriptframe/ui/UIBaseContainer.h"

#include "game/scriptframe/ui/UIClasses.h"

#include <algorithm>

namespace game::scriptframe {
namespace {

struct ForScripts {
  // A script's callback need not return a value, which counts as false.
  static void Walk(const UIBaseContainer& container, const Callable& callback, const std::string& component_class) {
    // The script's callable gets the component as its one argument, and its result is turned into
    // the bool that ends the walk.
    container.Walk([&](UIBaseComponent* component) { return callback({component}).As<bool>(); }, component_class);
  }
};

const bool kUIBaseContainerExposed[] = {
    script::Expose<&UIBaseContainer::AddComponent, &UIBaseContainer::GetComponent, &UIBaseContainer::RemoveComponent,
                   &UIBaseContainer::GetComponents, &UIBaseContainer::RemoveComponents,
                   &UIBaseContainer::OnComponentSetName, &UIBaseContainer::OnComponentDestroy,
                   &UIBaseContainer::GetComponentsCount>(),
    script::Expose<&ForScripts::Walk>("UIBaseContainer")};

}  // namespace

void UIBaseContainer::OnCreate(const Values& /*args*/) {
  UIBaseComponent::OnCreate({});
  components.Clear();
  length = 0;
}

void UIBaseContainer::OnEnable() {
  UIBaseComponent::OnEnable();
  for (UIBaseComponent* component : All()) component->OnEnable();
}

void UIBaseContainer::OnDisable() {
  UIBaseComponent::OnDisable();
  for (UIBaseComponent* component : All()) component->OnDisable();
}

void UIBaseContainer::OnDestroy() {
  // A component that is only listed here has another holder and is left to it. The children go
  // before the base call, while this container still has its object and holder.
  for (UIBaseComponent* component : All())
    if (component->Container() == this) component->Delete();
  components.Clear();
  UIBaseComponent::OnDestroy();
}

UIBaseComponent* UIBaseContainer::AddComponent(const std::string& component_target, const Value& var_arg,
                                               const Values& args) {
  // For a component that exists already, the class name and the arguments are not used, and it
  // keeps its holder.
  UIBaseComponent* component = var_arg.Is<UIBaseComponent*>() ? var_arg.As<UIBaseComponent*>() : nullptr;
  if (!component) {
    Owned<UIBaseComponent> made = UIClasses::Make<UIBaseComponent>(component_target);
    made->className_ = component_target;
    made->__init(this, var_arg);
    // OnCreate must come before Record, because it takes the name from the object found. If it
    // throws, neither owned_ nor the list has changed. A component without an object is recorded
    // under the empty name.
    made->OnCreate(args);
    component = owned_.emplace_back(std::move(made)).get();
  }
  Record(*component);
  ++length;
  return component;
}

// Record replaces an earlier component of the same name and class.
void UIBaseContainer::Record(UIBaseComponent& component) {
  // If "Play" holds a text and a button, a second button takes the place of the first, and the
  // text stays.
  Group& group = components[component.GetName()];
  const auto earlier = std::find_if(group.begin(), group.end(), [&](const Ref<UIBaseComponent>& member) {
    return member && member->ClassName() == component.ClassName();
  });
  if (earlier == group.end())
    group.push_back(&component);
  else
    *earlier = &component;
}

UIBaseContainer::Components UIBaseContainer::All(const std::string& component_class) const {
  Components all;
  for (const auto& [name, group] : components)
    for (const Ref<UIBaseComponent>& member : group)
      if (member && (component_class.empty() || member->ClassName() == component_class)) all.push_back(member.Get());
  return all;
}

// Without a class, the first live entry under the name is returned: for a text recorded before a
// button, the text.
UIBaseComponent* UIBaseContainer::GetComponent(const std::string& name, const std::string& component_class) const {
  for (const Ref<UIBaseComponent>& member : components.Get(name))
    if (member && (component_class.empty() || member->ClassName() == component_class)) return member.Get();
  return nullptr;
}

UIBaseContainer::Components UIBaseContainer::GetComponents(const std::string& component_target) const {
  // An empty target must not reach All, where it would stand for every class. It is looked up as a
  // name instead and finds the components that have none.
  Components found = component_target.empty() ? Components() : All(component_target);
  if (!found.empty()) return found;
  for (const Ref<UIBaseComponent>& member : components.Get(component_target))
    if (member) found.push_back(member.Get());
  return found;
}

void UIBaseContainer::Walk(const std::function<bool(UIBaseComponent*)>& callback,
                           const std::string& component_class) const {
  for (UIBaseComponent* component : All(component_class))
    if (callback(component)) return;
}

void UIBaseContainer::Remove(UIBaseComponent& component) {
  // All groups are searched, not just the one under the present name: a component listed here but
  // held elsewhere may have been renamed without this container being told. Erasing comes before
  // Delete, which clears the component's name and may release it.
  for (auto& [name, group] : components) std::erase(group, &component);
  component.Delete();
}

void UIBaseContainer::RemoveComponent(const std::string& name, const std::string& component_class) {
  if (UIBaseComponent* component = GetComponent(name, component_class)) Remove(*component);
}

UIBaseContainer::Components UIBaseContainer::RemoveComponents(const std::string& component_target) {
  const Components removed = GetComponents(component_target);
  for (UIBaseComponent* component : removed) Remove(*component);
  return removed;
}

// All components that wrap the renamed object get the new name together.
void UIBaseContainer::OnComponentSetName(UIBaseComponent* component, const std::string& new_name) {
  // The name is copied because Rename changes the string that GetName refers to.
  const std::string oldName = component->GetName();
  // The group is copied and taken out before its members are recorded again, which also works if
  // both names are equal. Renaming "Play" to "Stop" moves its text and its button together; a
  // button already listed under "Stop" is replaced.
  const Group group = components.Get(oldName);
  components.Remove(oldName);
  for (const Ref<UIBaseComponent>& member : group) {
    if (!member) continue;
    member->Rename(new_name, true);
    Record(*member);
  }
}

// Entries in `components` are not touched here; lookups pass over those whose Ref is empty.
void UIBaseContainer::OnComponentDestroy(UIBaseComponent* component) {
  --length;
  std::erase_if(owned_, [component](const Owned<UIBaseComponent>& owned) { return owned.get() == component; });
}

TYPES_BY(UIClasses::AddAll<UIBaseContainer>);
LIVE_FIELDS(UIBaseContainer, components, length);

}  // namespace game::scriptframe
