/*
 * Shows the menu for the scene the player is in and leads on to the keys, the settings, the
 * question about quitting, or back. What AnswersFor says about the scene decides the words of the
 * back button and whether the menu warns of danger. The view raises signals, and the controller,
 * which adds its handlers when it is made, closes this window or opens the next. Ready sets up the
 * buttons, while FillAnew can renew the warning alone.
 */
#include "game/menus/Menu_Main.h"

#include "game/core/GlobalConfig.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/rules/Situations.h"
#include "game/framework/ui/kit/Node.h"
#include "game/framework/ui/kit/WayBack.h"
#include "game/menus/Quit.h"
#include "game/scene/GameScene.h"

namespace game {

PanelTables Menu_Main_View::Tables() {
  constexpr TxT kMenu{10501};
  // btn_Resume and btn_Close share a signal, as both only close the menu. txt_Back is missing here
  // because Ready chooses its words.
  return {.captions = {{"txt_Title", kMenu},
                       {"txt_Resume", TxT::menu_backGame},
                       {"txt_SetKey", TxT::menu_setKey},
                       {"txt_SetSys", TxT::menu_setSys},
                       {"txt_Exit", TxT::menu_exit}},
          .clicks = {{"btn_Resume", Raising(Act_close)},
                     {"btn_Back", Raising(Act_back)},
                     {"btn_SetKey", Raising(Act_setKey)},
                     {"btn_SetSys", Raising(Act_setSys)},
                     {"btn_Exit", Raising(Act_exit)},
                     {"btn_Close", Raising(Act_close)}}};
}

std::shared_ptr<UICtrl> Menu_Main_View::NewCtrl() {
  HOOK(&Menu_Main_View::NewCtrl, this);
  return std::make_shared<Menu_Main_Ctrl>(this);
}

void Menu_Main_View::Ready() {
  HOOK_OVER(&Menu_Main_View::Ready, UIPanel::Ready, this);
  const TxT back = AnswersFor(LevelScene::Here()).back;
  // If going back only means returning to the game, btn_Back already says what btn_Resume would.
  // So btn_Resume is hidden and btn_Back takes its place as the main button.
  const bool staysHere = back == TxT::menu_backGame;
  const kit::Node window(this);
  window["txt_Back"].Text(back);
  window["btn_Back"].Style(staysHere ? "MainButton" : "Button");
  window["btn_Resume"].Show(!staysHere);
  window["btn_SetKey"].Show(!GlobalConfig::IsOnPhone());
}

void Menu_Main_View::Activate(const script::Values& args) {
  HOOK_OVER(&Menu_Main_View::Activate, UIView::Activate, this, args);
  UIView::Activate(args);
  FillAnew();
}

// The menu warns that the game goes on, because players may take a menu for a pause. The warning is filled anew,
// because a night on watch may end while the menu is open.
void Menu_Main_View::FillAnew() {
  HOOK_OVER(&Menu_Main_View::FillAnew, UIView::FillAnew, this);
  UIView::FillAnew();
  constexpr TxT kHurtMeanwhile{10521}, kNightGoesOn{10522}, kDayGoesOn{10523};
  // The scene is read once, so that the visibility and the words of the warning are about the same
  // one.
  const Doing here = LevelScene::Here();
  const bool isDangerous = AnswersFor(here).isDangerous;
  const bool isDayPassing =
      (here == Doing::Day || here == Doing::AtThePortal) && !model::Player().pause && !model::Player().dayWaits;
  // The night on watch has its own words, and danger comes before a passing day. The last text is
  // seen only if the day is passing: on a day without danger that is paused, the line is hidden.
  kit::Node(this)["txt_Danger"]
      .Show(isDangerous || isDayPassing)
      .Text(here == Doing::Watch ? kNightGoesOn
            : isDangerous        ? kHurtMeanwhile
                                 : kDayGoesOn);
}

Menu_Main_Ctrl::Menu_Main_Ctrl(Menu_Main_View* view) : MenuCtrl(view) {
  HOOK_NEW(view);
  view->Act_back.Add([this] { btn_back(); });
  view->Act_setKey.Add([this] { btn_setKey(); });
  view->Act_setSys.Add([this] { btn_setSys(); });
  view->Act_exit.Add([this] { btn_exit(); });
  view->Act_close.Add([this] { btn_close(); });
}

void Menu_Main_Ctrl::btn_back() {
  HOOK(&Menu_Main_Ctrl::btn_back, this);
  UIWindows::CloseWindow(WindowID::Menu_Main);
  // In a scene that is not a GameScene the pointer is null, and the button only closes the menu.
  if (auto* scene = LevelScene::Scene<GameScene>()) scene->BackScene();
}

void Menu_Main_Ctrl::btn_setKey() {
  HOOK(&Menu_Main_Ctrl::btn_setKey, this);
  kit::LeadOn(*ViewComponent, [] { UIWindows::OpenWindow(WindowID::Menu_Key); });
}

void Menu_Main_Ctrl::btn_setSys() {
  HOOK(&Menu_Main_Ctrl::btn_setSys, this);
  kit::LeadOn(*ViewComponent, [] { UIWindows::OpenWindow(WindowID::Menu_Sys); });
}

void Menu_Main_Ctrl::btn_exit() {
  HOOK(&Menu_Main_Ctrl::btn_exit, this);
  // The menu is not closed here. AskToQuit chooses the question that fits the scene, and the game
  // quits only on the player's answer.
  AskToQuit();
}

void Menu_Main_Ctrl::btn_close() {
  HOOK(&Menu_Main_Ctrl::btn_close, this);
  UIWindows::CloseWindow(WindowID::Menu_Main);
}

TYPES(Menu_Main_View, Menu_Main_Ctrl);
LIVE_FIELDS(Menu_Main_View, Act_back, Act_setKey, Act_setSys, Act_exit, Act_close);

}  // namespace game
