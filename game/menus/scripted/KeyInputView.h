// KeyInputView lists every logical button and axis with its keys, also those that cannot be bound. Only scripts open
// it.
#pragma once

#include "game/menus/KeyBind.h"

namespace game {

class KeyInputView : public UIPanel {
 public:
  Ref<Object> content;
  KeyRows keys;
  FIELDS(KeyInputView, content, keys)

  void ReDefault(Object* pre);
  void SaveSets();

  PanelTables Tables() override;
  void Initial() override;
  void Show() override;
};

}  // namespace game
