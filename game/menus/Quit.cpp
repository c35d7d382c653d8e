#include "game/menus/Quit.h"

#include "engine/scene/World.h"
#include "game/data/Model.h"
#include "game/data/expeditions/DungeonInfo.h"
#include "game/framework/ui/dialogs/MsgBoxTipView.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/scene/GameScene.h"

namespace game {
namespace {

void Quit() {
  World::Current().RequestQuit();
}

std::optional<TxT> WhatItCosts() {
  constexpr TxT kQuitAndLoseTheBag{20012}, kQuitTheWatch{16051};
  const auto* scene = LevelScene::Scene<GameScene>();
  if (scene && scene->LosesBagIfQuit()) return kQuitAndLoseTheBag;
  if (scene && scene->GSID() == GameSceneID::Main_Motel && scene->IsDangerous()) return kQuitTheWatch;
  return std::nullopt;
}

// Where nothing is lost, but whoever comes back does not go on from there.
TxT WhatItEnds() {
  constexpr TxT kQuitTheTrip{21714}, kQuitTheDrive{21716};
  const auto* scene = LevelScene::Scene<GameScene>();
  const GameSceneID place = scene ? scene->GSID() : GameSceneID{};
  const bool isADrive = model::Dungeon().IsInPVE() && !model::Dungeon().isSingle;
  if (place == GameSceneID::MainBuild_OffLineMap && isADrive) return kQuitTheDrive;
  if (IDExtensions::IsOffLine(place) && scene->IsDangerous()) return isADrive ? kQuitTheDrive : kQuitTheTrip;
  return IDExtensions::IsBeachPVE(place) && scene->IsDangerous() ? kQuitTheTrip : TxT::menu_exitConfirm;
}

// The watch may be over before he has answered.
Routine AskPlainlyOnceItIsFree(TxT cost) {
  const std::string question = TxTExtensions::txt(cost);
  AWAIT(Until([question, cost] { return !MsgBoxTipView::IsAsking(question) || WhatItCosts() != cost; }));
  if (MsgBoxTipView::IsAsking(question)) AskToQuit();
}

}  // namespace

void AskToQuit() {
  UIWindows::ReadyWindow(WindowID::MsgTip);  // not every scene has
  const std::optional<TxT> cost = WhatItCosts();
  if (!cost) return kit::Ask(WhatItEnds(), Act<&Quit>());
  kit::AskForGood(*cost, Act<&Quit>());
  LevelScene::Scene<GameScene>()->Run(AskPlainlyOnceItIsFree(*cost));
}

void QuitByTheCross() {
  const std::optional<TxT> cost = WhatItCosts();
  cost && !MsgBoxTipView::IsAsking(TxTExtensions::txt(*cost)) ? AskToQuit() : Quit();
}

}  // namespace game
