// UICursor shows mouse cursors by name: "Normal", "Aim", "Loading" and "Target". They are defined in
// content/Configs/UICursorData.json.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/Common.h"

namespace game {

struct CursorState {
  std::string name{};
  std::string texture{};  // the path of a sprite
  Vec2 hotspot{};         // pixels from its upper left corner
  FIELDS(CursorState, name, texture, hotspot)
};

struct UICursorData {
  std::vector<CursorState> cursors{};
  FIELDS(UICursorData, cursors)
};

class UICursor : public Hookable {
 public:
  std::optional<CursorState> current;
  Dictionary<std::string, CursorState> cursors;
  FIELDS(UICursor, current, cursors)

  static UICursor& UIC();

  // Configure skips entries without a name or a picture. Of two entries with one name the first counts.
  static void Configure(const std::vector<CursorState>& config);

  // SetCursor and AttachCursor ignore names that are not configured.
  static void SetCursor(const std::string& name);
  static void AttachCursor(Object* object, const std::string& enterName, const std::string& exitName);
};

// A TargetCursor shows "Target" while the pointer is over its object. Afterwards it shows "Normal", even if the object
// goes first. Copies of the object have one, too.
class TargetCursor : public Component {
 public:
  FIELDS(TargetCursor)

  // AddToControls adds one to each button and toggle of a window.
  static void AddToControls(Object& window);

  void OnCreated() override;
  void OnDisabled() override;

 private:
  bool isPointedAt_ = false;
};

}  // namespace game
