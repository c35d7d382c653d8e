// UIBaseContainer is a component with children, kept by name and then by class: one object may carry a text and a
// button under one name.
#pragma once

#include "game/scriptframe/ui/UIBaseComponent.h"
#include "game/scriptframe/ui/UIClasses.h"

namespace game::scriptframe {

class UIBaseContainer : public UIBaseComponent {
 public:
  using Components = std::vector<UIBaseComponent*>;
  FIELDS(UIBaseContainer)

  void OnCreate(const Values& args) override;
  void OnEnable() override;  // reaches all children, active or not
  void OnDisable() override;
  void OnDestroy() override;

  // AddComponent makes and creates a child of the named class. If `var_arg` is a component already, it is only listed,
  // not owned.
  virtual UIBaseComponent* AddComponent(const std::string& component_target, const Value& var_arg, const Values& args);

  template <class T>
  T* Add(const Value& var_arg, const Values& args = {}) {
    return static_cast<T*>(AddComponent(UIClasses::Add<T>(), var_arg, args));
  }

  // An empty class stands for any class.
  UIBaseComponent* GetComponent(const std::string& name, const std::string& component_class = {}) const;
  void RemoveComponent(const std::string& name, const std::string& component_class = {});
  // Walk ends when the callback returns true.
  void Walk(const std::function<bool(UIBaseComponent*)>& callback, const std::string& component_class = {}) const;

  // GetComponents and RemoveComponents take all components of that class or, if there are none, all of that name.
  Components GetComponents(const std::string& component_target) const;
  Components RemoveComponents(const std::string& component_target);
  int GetComponentsCount() const { return length; }

  virtual void OnComponentSetName(UIBaseComponent* component, const std::string& new_name);
  virtual void OnComponentDestroy(UIBaseComponent* component);

 private:
  using Group = std::vector<Ref<UIBaseComponent>>;

  Components All(const std::string& component_class = {}) const;
  void Record(UIBaseComponent& component);
  void Remove(UIBaseComponent& component);

  Dictionary<std::string, Group> components;
  std::vector<Owned<UIBaseComponent>> owned_;
  int length = 0;
};

}  // namespace game::scriptframe
