// UIManager has the objects of all loaded panels, by the panel's name and their own, so that any code can reach them.
#pragma once

#include <string>

#include "game/Common.h"

namespace game {

class UIManager : public Hookable {
 public:
  using Members = Dictionary<std::string, Dictionary<std::string, Ref<Object>>>;
  Members sonMembers;
  FIELDS(UIManager, sonMembers)

  static UIManager& instance();

  // RegistGameObject keeps the first object under a name.
  void RegistGameObject(const std::string& panleName, const std::string& objName, Object* tmpObj);
  void UnRegistGameObject(const std::string& panelName, const std::string& objName);
  void UnRegistPanelGameObject(const std::string& panelName);
  Object* GetGameObject(const std::string& panelName, const std::string& objName) const;
  bool PanleHasInitial(const std::string& panleName) const;

  // InitialPanle puts a copy of a template directly under the main canvas.
  Object* InitialPanle(const std::string& resPath);
  Object* InitialPanle(Object* tmpObj);
};

}  // namespace game
