// Scripts may open any window without the data that it needs, send it empty messages, and press every button in it. The
// window may log errors, but the game must go on.
#include "engine/core/Log.h"
#include "engine/ui/controls/Button.h"
#include "game/app/SceneHelper.h"
#include "game/framework/Face.h"
#include "game/framework/ui/UIPanel.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

constexpr int kGroups = 8;  // the windows are split into groups, which run in parallel

class EmptyWindows : public MotelTest, public testing::WithParamInterface<int> {
 protected:
  void TryOut(WindowID id) {
    for (const char* nothing : {"", ", nil"}) {
      if (!IsAtHome()) StartAnew();
      Lua(fmt::format("UIWindows.OpenWindow(WindowID.{}{})", EnumName(id), nothing));
      UIWindows::Outdate();  // any answer of the server has this effect
      RunFrames(2);
      PressAll(id);
      TellNothing(id);
      PressAll(id);
      RunFrames(2);
    }
    if (IsAtHome()) UIWindows::CloseWindow(id);
  }

 private:
  static bool IsAtHome() {
    return LevelScene::id() == int(GameSceneID::Main_Motel) && !SceneHelper::Instance().IsSwitching();
  }

  // StartAnew is needed because some buttons lead to another scene.
  void StartAnew() {
    Quit();
    Launch();
    SignIn();
  }

  static UIPanel* Find(WindowID id) { return dynamic_cast<UIPanel*>(UIWindows::Loaded(id)); }

  // A press may remove other buttons, and the window.
  static void PressAll(WindowID id) {
    std::vector<Ref<ui::Button>> buttons;
    if (Find(id))
      for (ui::Button* button : Find(id)->Owner().GetAllBelow<ui::Button>(Inactive::Include)) buttons.push_back(button);
    for (const Ref<ui::Button>& button : buttons)
      if (button) button->clicked.Raise();
  }

  // TellNothing sends the window every message that it takes, with empty values.
  static void TellNothing(WindowID id) {
    for (const MsgId message : Find(id) ? Find(id)->MessageID() : std::vector<MsgId>())
      for (const MsgKind* kind : Find(id) ? Find(id)->KindsOf(message) : std::vector<const MsgKind*>())
        kind->borrow([message](MsgBase& sent) {
          for (size_t i = 0; i < 2; ++i) Empty(sent.Lend(i));
          Guarded("a message", [&] { MsgCenter::SendMsg(sent.SetValue(message)); });
        });
  }

  static void Empty(const script::Loan& value) {
    const Type* type = value.type.type ? &value.type.type() : nullptr;
    if (!type || !type->make) return;
    const std::shared_ptr<void> empty(type->make(nullptr), type->make);
    CopyValue(*type, value.address, empty.get());
  }
};

TEST_P(EmptyWindows, SurviveTheirButtons) {
  const std::span<const EnumMember> windows = TypeOf<WindowID>().members;
  for (size_t i = size_t(GetParam()); i < windows.size(); i += kGroups) {
    Log::Info("opening {} for nothing", windows[i].name);
    TryOut(WindowID(windows[i].value));
  }
  TakeErrors();
}

INSTANTIATE_TEST_SUITE_P(All, EmptyWindows, testing::Range(0, kGroups));

}  // namespace
}  // namespace game
