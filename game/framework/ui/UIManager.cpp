/*
 * Keeps a two-level dictionary from panel name to object name to object, and puts copies of panel
 * templates under the main canvas. InitialPanle only makes the copy; the names arrive when the
 * panel and its children are registered.
 */
#include "game/framework/ui/UIManager.h"

#include "engine/core/Strings.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/framework/Resources.h"

namespace game {

UIManager& UIManager::instance() {
  HOOK(&UIManager::instance);
  return PerWorld<UIManager>();
}

void UIManager::RegistGameObject(const std::string& panleName, const std::string& objName, Object* tmpObj) {
  HOOK(&UIManager::RegistGameObject, this, panleName, objName, tmpObj);
  if (panleName.empty() || objName.empty() || !tmpObj) return;
  // The brackets create missing levels. A name already held by an object is left alone, while an
  // empty Ref is filled.
  if (Ref<Object>& entry = sonMembers[panleName][objName]; !entry) entry = tmpObj;
}

void UIManager::UnRegistGameObject(const std::string& panelName, const std::string& objName) {
  HOOK(&UIManager::UnRegistGameObject, this, panelName, objName);
  // The panel's own dictionary stays even when its last name goes, so PanleHasInitial remains true
  // until UnRegistPanelGameObject.
  if (auto* objects = sonMembers.Find(panelName)) objects->Remove(objName);
}

void UIManager::UnRegistPanelGameObject(const std::string& panelName) {
  HOOK(&UIManager::UnRegistPanelGameObject, this, panelName);
  sonMembers.Remove(panelName);
}

Object* UIManager::GetGameObject(const std::string& panelName, const std::string& objName) const {
  HOOK(&UIManager::GetGameObject, this, panelName, objName);
  const auto* objects = sonMembers.Find(panelName);
  return objects ? objects->Get(objName).Get() : nullptr;
}

bool UIManager::PanleHasInitial(const std::string& panleName) const {
  HOOK(&UIManager::PanleHasInitial, this, panleName);
  return sonMembers.Contains(panleName);
}

Object* UIManager::InitialPanle(const std::string& resPath) {
  HOOK(script::overload<Object*(const std::string&)>(&UIManager::InitialPanle), this, resPath);
  return InitialPanle(Resources::Load(resPath));
}

Object* UIManager::InitialPanle(Object* tmpObj) {
  HOOK(script::overload<Object*(Object*)>(&UIManager::InitialPanle), this, tmpObj);
  Object* canvas = World::Current().FindByTag("MainCanvas");
  if (!tmpObj || !canvas) {
    Log::Write(LogLevel::Error, tmpObj ? "this canvase not find" : "this prefab not find");
    return nullptr;
  }
  Object& panel = Copy(*tmpObj, canvas);
  // The object's name becomes the panel's key in the registry, so a copy called Shop(Clone) must
  // go back to Shop to be found under the template's name.
  panel.name = ReplaceAll(panel.name, "(Clone)", "");
  return &panel;
}

// This name tells the class apart from the UIManager of the scripts' windows.
TYPES_BY([](TypeTable& types) { types.AddAs<UIManager>("EventFrame.UIManager"); });

}  // namespace game
