// Makes a figure for every recruited hero.
#include "game/base/heroes/NpcMgr.h"

#include "game/base/grid/BuildSceneMap.h"
#include "game/base/scene/BuildScene.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

constexpr int kFirstHero = 1001;

}  // namespace

void NpcMgr::Initial() {
  HOOK(&NpcMgr::Initial, this);
  if (IDExtensions::IsTeach(GameScene::CurrentGSID())) return;  // a lesson calls in those it needs
  for (const auto& [id, hero] : model::Heroes().allHeroNet) {
    if (hero->heroLockState == HeroLockState::Unlock) AddNewNpc(id);
  }
  if (model::Player().dayType == DayType::Night) NpcToSleep();
}

void NpcMgr::AddNewNpc(int heroId) {
  HOOK(&NpcMgr::AddNewNpc, this, heroId);
  const Ref<BuildScene> scene = BuildScene::Current();
  const std::vector<Int2>& places = scene->sceneData->bornPos;
  const size_t place = size_t(heroId - kFirstHero);
  if (currActiveNpc.Contains(heroId) || place >= places.size()) return;
  Object* figure = Resources::LoadGO(fmt::format("Build_{0}_", heroId), "Character/Hero/");
  if (!figure) return;

  if (const GridNode* cell = scene->buildMap->GetNodeGrid(places[place])) figure->SetPosition(cell->nodePosition);
  auto& view = figure->Add<NpcView>();
  view.heroId = heroId;
  currActiveNpc.Add(heroId, &view);
}

void NpcMgr::NpcToSleep() {
  HOOK(&NpcMgr::NpcToSleep, this);
  for (const auto& [id, view] : currActiveNpc) {
    view->aiState = NpcAiState::Sleep;
    view->Owner().SetActive(false);
  }
}

void NpcMgr::NpcToBorn() {
  HOOK(&NpcMgr::NpcToBorn, this);
  for (const auto& [id, view] : currActiveNpc) {
    view->aiState = NpcAiState::Stay;
    view->Owner().SetActive(true);
  }
}

TYPES(NpcMgr, NpcView);

}  // namespace game
