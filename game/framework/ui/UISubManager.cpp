/*
 * Gives one list row its own index of children, nested row templates and script values, apart from
 * the registry that panels share. RegistChildGameObject builds the index and must run before
 * lookups by name; a copy made here runs it anew, so that its names lead to its own children.
 * Names then go through Target for listeners or GetChildGameObject for components. Nested rows
 * come from the pools in rows_, while the first two forms of GetSubClone copy the row itself.
 */
#include "game/framework/ui/UISubManager.h"

#include "engine/scene/Template.h"
#include "engine/ui/Widgets.h"
#include "game/Common.h"
#include "game/framework/tools/GOTools.h"
#include "game/framework/ui/UIBases.h"

namespace game {

// This starts from nothing, so values stored with SetHash are lost as well. ForgetTemplates must
// come before Index, which passes over a nested row whose name already has a template.
void UISubManager::RegistChildGameObject() {
  HOOK(&UISubManager::RegistChildGameObject, this);
  NeedInit = true;
  table.Clear();
  sonMember.Clear();
  rows_.ForgetTemplates();
  Index(Owner());
}

// Unlike a panel's walk, this one also goes down into nested rows. In Row_c > Cell_c > Icon, Icon
// is found both from Cell_c and from Row_c.
void UISubManager::Index(const Object& node) {
  for (Object* child : node.Children()) {
    if (!IsRowName(child->name)) {
      if (!IsSkippedName(child->name)) sonMember.Add(child->name, child);
    } else if (!rows_.Template(child->name)) {
      auto& nested = child->GetOrAdd<UISubManager>();
      nested.RegistChildGameObject();
      rows_.AddTemplate(nested);
    }
    Index(*child);
  }
}

UISubManager* UISubManager::GetSub(const std::string& name) const {
  HOOK(&UISubManager::GetSub, this, name);
  return rows_.Template(name);
}

Object* UISubManager::GetChildGameObject(const std::string& name) const {
  HOOK(&UISubManager::GetChildGameObject, this, name);
  return sonMember.Get(name).Get();
}

Component* UISubManager::GetChildGOComponent(const std::string& name, std::string_view className) const {
  HOOK_INLINE(GetByName(&UISubManager::GetChildGOComponent), this, name, className);
  Object* child = GetChildGameObject(name);
  return child ? child->Get(className) : nullptr;
}

// An empty name stands for the row itself, so a whole row can be made clickable.
Object* UISubManager::Target(const std::string& name) const {
  Object* target = name.empty() ? &Owner() : GetChildGameObject(name);
  if (!target) Log::Warning("{} has no child \"{}\" to listen to", Owner().name, name);
  return target;
}

void UISubManager::SetHash(const std::string& key, const script::Value& value) {
  HOOK(&UISubManager::SetHash, this, key, value);
  table.Set(key, value);
}

script::Value UISubManager::GetHash(const std::string& key) const {
  HOOK(static_cast<script::Value (UISubManager::*)(const std::string&) const>(&UISubManager::GetHash), this, key);
  return table.Get(key);
}

// The copy is placed beside the original and is given the same name. It does not come from a pool
// in rows_.
UISubManager* UISubManager::GetSubClone() {
  HOOK(script::overload<UISubManager*()>(&UISubManager::GetSubClone), this);
  Object& copy = Copy(Owner(), Owner().Parent());
  copy.name = Owner().name;
  auto& item = copy.GetOrAdd<UISubManager>();
  item.RegistChildGameObject();
  return &item;
}

UISubManager* UISubManager::GetSubClone(int number) {
  HOOK(script::overload<UISubManager*(int)>(&UISubManager::GetSubClone), this, number);
  // Row Item_c with number 3 gives Item_c_3_c, which still ends in _c and so still counts as a row
  // name.
  const std::string name = fmt::format("{}_{}_c", Owner().name, number);
  UIBases* panel = Owner().GetAbove<UIBases>();
  // Asking again for the same number gives the row made before. Without a panel above there is
  // nowhere to look it up, and each call makes a new copy.
  if (UISubManager* present = panel ? panel->GetSubManager(name) : nullptr) return present;
  UISubManager* copy = GetSubClone();
  // The rename must come before AddSubMember, because the panel files the row under its object's
  // name.
  copy->Owner().name = name;
  if (panel) panel->AddSubMember(&copy->Owner());
  return copy;
}

UISubManager* UISubManager::GetSubClone(const std::string& templateName) {
  HOOK(script::overload<UISubManager*(const std::string&)>(&UISubManager::GetSubClone), this, templateName);
  // templateName is looked for among the rows nested in this one, not among the panel's.
  UISubManager* row = rows_.Take(templateName);
  if (!row) Log::Warning("{} has no row \"{}\"", Owner().name, templateName);
  return row;
}

int UISubManager::GetSubCount(const std::string& templateName) const {
  HOOK(&UISubManager::GetSubCount, this, templateName);
  return rows_.CountInUse(templateName);
}

void UISubManager::CacheSubClone(UISubManager* clone) {
  HOOK(&UISubManager::CacheSubClone, this, clone);
  rows_.GiveBack(clone);
}

void UISubManager::CacheAllSubClones(const std::string& templateName) {
  HOOK(&UISubManager::CacheAllSubClones, this, templateName);
  rows_.ForPools(templateName, &engine::ObjectPool::GiveBackAll);
}

void UISubManager::ClearAllSubClones(const std::string& templateName) {
  HOOK(&UISubManager::ClearAllSubClones, this, templateName);
  rows_.ForPools(templateName, &engine::ObjectPool::Clear);
}

// There is one callback per row, and a new one replaces the old. It is set before the component is
// switched on, because OnFrame calls it without a test.
void UISubManager::OnUpdate(const Action<UISubManager*>& callback) {
  HOOK(&UISubManager::OnUpdate, this, callback);
  onUpdate = callback;
  SetEnabled(true);
}

void UISubManager::OnFrame() {
  HOOK_OVER(&UISubManager::OnFrame, Component::OnFrame, this);
  onUpdate(this);
}

void UISubManager::OneSecond(const Action<UISubManager*>& callback) {
  HOOK(&UISubManager::OneSecond, this, callback);
  onSecond = callback;
  const Action<> tick = Act<&UISubManager::SecondPassed>(this);
  // A pending tick is kept, so calling again swaps the callback without starting a second timer.
  if (!IsCallPending(tick)) CallAfter(1, tick, 1);
}

void UISubManager::AddButtonListener(const std::string& name, const Action<>& action, SoundClip_UI clip) {
  HOOK(script::overload<void(const std::string&, const Action<>&, SoundClip_UI)>(&UISubManager::AddButtonListener),
       this, name, action, clip);
  Listen::ToClick(Target(name), action, clip);
}

void UISubManager::AddButtonListener(const std::string& name, const Action<Object*>& action, SoundClip_UI clip) {
  HOOK(script::overload<void(const std::string&, const Action<Object*>&, SoundClip_UI)>(
           &UISubManager::AddButtonListener),
       this, name, action, clip);
  Listen::ToClick(Target(name), action, clip);
}

void UISubManager::AddEvent(const std::string& name, ui::EventKind type, const EventAction& action) {
  HOOK(&UISubManager::AddEvent, this, name, type, action);
  GOTools::AddEvent(Target(name), type, action);
}

void UISubManager::AddPointerDownLisenter(const std::string& name, const EventAction& action) {
  HOOK(&UISubManager::AddPointerDownLisenter, this, name, action);
  AddEvent(name, ui::EventKind::Down, action);
}

void UISubManager::AddPointerUpLisenter(const std::string& name, const EventAction& action) {
  HOOK(&UISubManager::AddPointerUpLisenter, this, name, action);
  AddEvent(name, ui::EventKind::Up, action);
}

void UISubManager::AddDragLisenter(const std::string& name, const EventAction& action) {
  HOOK(&UISubManager::AddDragLisenter, this, name, action);
  AddEvent(name, ui::EventKind::Drag, action);
}

void UISubManager::AddSliderListener(const std::string& name, const Action<float>& action) {
  HOOK(&UISubManager::AddSliderListener, this, name, action);
  Listen::ToSlider(Target(name), action);
}

void UISubManager::AddInputChangedLisenter(const std::string& name, const TextAction& action) {
  HOOK(&UISubManager::AddInputChangedLisenter, this, name, action);
  Listen::ToTyping(Target(name), action);
}

void UISubManager::AddInputEndEditLisenter(const std::string& name, const TextAction& action) {
  HOOK(&UISubManager::AddInputEndEditLisenter, this, name, action);
  Listen::ToEndOfEdit(Target(name), action);
}

void UISubManager::AddToggleListener(const std::string& name, const Action<bool>& action) {
  HOOK(&UISubManager::AddToggleListener, this, name, action);
  Listen::ToToggle(Target(name), action);
}

void UISubManager::ChangeTextContent(const std::string& name, const std::string& text, std::optional<Color> color) {
  HOOK(&UISubManager::ChangeTextContent, this, name, text, color);
  // Here an empty name does not stand for the row, because the lookup bypasses Target.
  auto* label = GetChildGOComponent<ui::Text>(name);
  if (!label) return Log::Warning("未找到Text！！！ {}/{}", Owner().name, name);
  label->SetText(text);
  // Without a color the label keeps the one it has.
  if (color) label->color = *color;
}

void UISubManager::ChangeImageContent(const std::string& name, ui::SpritePtr sprite) {
  HOOK(&UISubManager::ChangeImageContent, this, name, sprite);
  auto* image = GetChildGOComponent<ui::Image>(name);
  if (!image) return Log::Warning("未找到Image！！！ {}/{}", Owner().name, name);
  image->SetSprite(std::move(sprite));
}

TYPES(UISubManager);
LIVE_FIELDS(UISubManager, table, sonMember, onUpdate, onSecond);

}  // namespace game
