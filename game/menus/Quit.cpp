#include "game/menus/Quit.h"

#include "engine/scene/World.h"
#include "game/data/rules/Situations.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

void Quit() {
  World::Current().RequestQuit();
}

TxT Question() {
  return AnswersFor(LevelScene::Here()).quit;
}

// If the night on watch ends or the hero comes home before the player has answered, quitting costs something else. So
// the question is asked anew.
Routine AskAnewOnceItCostsSomethingElse(TxT asked) {
  const std::string question = TxTExtensions::txt(asked);
  AWAIT(Until([question, asked] { return !MsgBoxTipView::IsAsking(question) || Question() != asked; }));
  if (MsgBoxTipView::IsAsking(question)) AskToQuit();
}

}  // namespace

void AskToQuit() {
  UIWindows::ReadyWindow(WindowID::MsgTip);  // not every scene has loaded the box
  const bool isForGood = AnswersFor(LevelScene::Here()).quitsForGood;
  isForGood ? kit::AskForGood(Question(), Act<&Quit>()) : kit::Ask(Question(), Act<&Quit>());
  if (LevelScene* scene = LevelScene::scene()) scene->Run(AskAnewOnceItCostsSomethingElse(Question()));
}

void QuitByTheCross() {
  const bool isAsked = MsgBoxTipView::IsAsking(TxTExtensions::txt(Question()));
  Question() != TxT::menu_exitConfirm && !isAsked ? AskToQuit() : Quit();
}

}  // namespace game
