#include "tests/support/KeyWatch.h"

#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/controls/Cover.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/Surprise.h"
#include "game/app/SceneHelper.h"
#include "game/battle/hud/HudActions.h"
#include "game/core/GlobalConfig.h"
#include "game/core/LevelScene.h"
#include "game/data/rules/Situations.h"
#include "game/framework/ui/kit/Answer.h"
#include "game/framework/ui/kit/Hearing.h"
#include "game/input/KeyCap.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

std::string CoverNames() {
  std::string names;
  for (const ui::Cover* cover : ui::Cover::All())
    if (cover->IsRunning() && ui::IsShown(cover->Owner())) names += " " + cover->Owner().Path();
  return names;
}

}  // namespace

KeyWatch::KeyWatch() {
  World::Current().At(Stage::SceneSwitch, Act<&KeyWatch::BeforeKeys>(this));
  World::Current().At(Stage::PointerEvents, Act<&KeyWatch::AfterKeys>(this));
}

// BeforeKeys takes a window that opens within a second after a key press for one that the player has opened.
void KeyWatch::BeforeKeys() {
  constexpr double kAnswered = 1;
  if (Input::AnyKeyWentDown()) pressedAt_ = Clock::Time();
  const std::string covers = CoverNames();
  const bool isCovered = !kit::GameHearsKeys() && !covers.empty();  // the last frame may have closed the window
  if (isCovered && !isCovered_) isAsked_ = Clock::Time() - pressedAt_ < kAnswered;
  isCovered_ = isCovered;
  LevelScene* scene = LevelScene::scene();
  if (!isCovered) scene_ = scene;
  const SceneHelper* loader = SceneHelper::Existing();
  const bool isLeaving = loader && loader->IsSwitching();
  const float health =
      AnswersFor(LevelScene::Here()).isDangerous && !isLeaving ? HudActions::Current().HeroVitals().hp : 0;
  if (isCovered && !isAsked_ && scene_ == scene && health < health_ && health > 0)
    Log::Error("a hero is hurt while the keys are held by{}", covers);
  health_ = health;
}

void KeyWatch::AfterKeys() {
  if (!Input::WentDown(Key::Return) || PerWorld<ui::EventSystem>().IsTyping()) return;
  for (const std::string& button : DeafButtons()) Log::Error("Enter does not press {}", button);
}

std::vector<std::string> DeafButtons() {
  if (kit::FrontAnswer() || GlobalConfig::IsOnPhone()) return {};
  std::vector<std::string> deaf;
  for (const ui::Button* button : World::Current().FindAllByType<ui::Button>()) {
    Object& object = button->Owner();
    const auto* plate = object.Get<ui::Plate>();
    const bool isAmber = plate && (plate->style == "MainButton" || plate->style == "CommitButton");
    if (!isAmber || !button->IsRunning() || !button->IsInteractable() || !ui::IsShown(object)) continue;
    if (ui::IgnoresPresses(&object)) continue;  // it has just come up by itself
    const bool hasKey = !object.GetAllBelow<KeyCap>(Inactive::Include).empty();
    if (hasKey && kit::GameHearsKeys()) return {};  // Enter does the same as the shown key
    if (ui::Player::ObstacleTo(object).empty()) deaf.push_back(object.Path());
  }
  return deaf;
}

}  // namespace game
