#include "game/menus/scripted/KeyInputView.h"

#include "engine/ui/Rectangle.h"
#include "game/input/KeyInput.h"

namespace game {

PanelTables KeyInputView::Tables() {
  constexpr TxT kSave{10503}, kBack{10504}, kFirstPreset{10505}, kSecondPreset{10506};
  return {.children = {{"Content", content}},
          .captions = {{"txt_Title", TxT::menu_setKey},
                       {"txt_Pre1", kFirstPreset},
                       {"txt_Pre2", kSecondPreset},
                       {"txt_Save", kSave},
                       {"txt_Back", kBack}},
          .clicks = {{"Save", Act<&KeyInputView::SaveSets>(this)}, {"Back", [this] {
                                                                      if (!keys.AreWaiting()) CloseWindow();
                                                                    }}}};
}

void KeyInputView::Initial() {
  HOOK_OVER(&KeyInputView::Initial, UIPanel::Initial, this);
  UIPanel::Initial();
  for (const char* preset : {"Pre1", "Pre2"}) AddButtonLisenter(preset, Act<&KeyInputView::ReDefault>(this));
  for (int button = 1; button <= int(KeyBtn::Mobile_UseBandage); ++button) keys.Add(*this, {.keyBtn = KeyBtn(button)});
  for (int axis = 1; axis <= int(KeyAxis::Joy2_Horizontal); ++axis)
    keys.Add(*this, {.bindType = BindType::Axis, .keyAxis = KeyAxis(axis)});
}

void KeyInputView::Show() {
  HOOK_OVER(&KeyInputView::Show, UIPanel::Show, this);
  UIPanel::Show();
  keys.Read();
  ui::Rectangle& list = ui::Rectangle::Of(*content);
  list.SetAnchoredPosition({list.AnchoredPosition().x, 0});
}

void KeyInputView::ReDefault(Object* pre) {
  HOOK(&KeyInputView::ReDefault, this, pre);
  KeyInput::ResetKey();
  keys.Read();
  if (pre) Log::Info("{}", pre->name);
}

void KeyInputView::SaveSets() {
  HOOK(&KeyInputView::SaveSets, this);
  if (keys.AreWaiting()) return;
  keys.WriteAndSave();
  CloseWindow();
}

TYPES(KeyInputView);

}  // namespace game
