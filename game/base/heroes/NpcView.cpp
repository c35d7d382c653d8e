#include "game/base/heroes/NpcView.h"

#include "game/audio/SoundPlayer.h"
#include "game/base/heroes/NpcWorkStates.h"
#include "game/base/yard/Yard.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"

namespace game {
namespace {

Object* PutAway(Object* prop) {
  if (prop) prop->SetActive(false);
  return prop;
}

// OutlastsTheScene is true if a figure made later takes up the order where it ended. GoPVE is not among these orders: a
// hero who returns from such an outing is simply in the yard.
bool OutlastsTheScene(NpcAiState order) {
  return (order >= NpcAiState::WorkBuild && order <= NpcAiState::GoMarch) || order == NpcAiState::GoPVP;
}

}  // namespace

void NpcView::OnStarted() {
  if (simpleModel) Initial(kFirstHero);
}

void NpcView::Initial(int npcId) {
  HOOK(&NpcView::Initial, this, npcId);
  auto& player = Owner().Add<SoundPlayer>();
  player.Init();
  sound = &player;
  hammerObj = PutAway(Owner().FindBelow("Hammer"));
  bookObj = PutAway(Owner().FindBelow("Book"));

  currNpcId = npcId;
  currNpcData = model::Heroes().allHeroNet.Get(npcId);
  ctrl = std::make_shared<NpcCtrl>(this);
  npcFsmMgr = std::make_shared<NpcFsmMgr>(this);
  npcAiFsmMgr = std::make_shared<NpcAiFsmMgr>(this);
  Restore();
}

void NpcView::Restore() {
  HeroAttribute& hero = *currNpcData;
  if (OutlastsTheScene(hero.currNpcState)) {
    Owner().SetPosition(hero.currPos);  // so that the state finds that the hero has arrived
    npcAiFsmMgr->ChangeFsmState(hero.currNpcState, true);
    return;
  }
  if (IDExtensions::IsTeach(GameScene::CurrentGSID())) hero.currGrid = BirthCell().value_or(hero.currGrid);
  PlaceOn(hero.currGrid);
  ctrl->NpcLookAt(hero.currLookPos);
}

std::optional<Int2> NpcView::BirthCell() const {
  const Yard* scene = Yard::Current();
  const size_t place = size_t(currNpcId - kFirstHero);
  if (!scene || place >= std::min(scene->sceneData->bornPos.size(), GameBuildSceneData::kAvatarPlace)) return {};
  return scene->sceneData->bornPos[place];
}

void NpcView::PlaceOn(Int2 cell) {
  const BuildSceneMap* map = BuildSceneMap::map();
  if (const GridNode* node = map ? map->GetNodeGrid(cell) : nullptr) Owner().SetPosition(node->nodePosition);
}

void NpcView::Remove() {
  HOOK(&NpcView::Remove, this);
  Destroy(&Owner());
}

void NpcView::SetPos(float x, float y, float z, bool setPosNow) {
  HOOK(&NpcView::SetPos, this, x, y, z, setPosNow);
  currNpcData->currPos = {x, y, z};
  if (setPosNow) Owner().SetPosition({x, y, z});
}

void NpcView::SetLookPos(float x, float y, float z, bool setPosNow) {
  HOOK(&NpcView::SetLookPos, this, x, y, z, setPosNow);
  currNpcData->currLookPos = {x, y, z};
  if (setPosNow) ctrl->NpcLookAt({x, y, z});
}

void NpcView::SetUsePos(float x, float y, float z, bool setPosNow) {
  HOOK(&NpcView::SetUsePos, this, x, y, z, setPosNow);
  currNpcData->currUsePos = {x, y, z};
  if (setPosNow) Owner().SetPosition({x, y, z});
}

void NpcView::SetUseLookPos(float x, float y, float z, bool setPosNow) {
  HOOK(&NpcView::SetUseLookPos, this, x, y, z, setPosNow);
  currNpcData->currUseLookPos = {x, y, z};
  if (setPosNow) ctrl->NpcLookAt({x, y, z});
}

bool NpcView::IsOnTheWay() const {
  const auto* work = dynamic_cast<const NpcAiStateWork*>(npcAiFsmMgr->currNpcAiState.get());
  return work && !work->isInwork;
}

void NpcView::GoIndoors() {
  leftYardAt_ = LastSeenAt();
  ctrl->Stop();
  ctrl->SetAutoMove(false);
  Owner().SetLocalScale({});
  Owner().SetPosition({});
}

void NpcView::ComeOut() {
  Owner().SetActive(true);
  if (!leftYardAt_) return;
  Owner().SetPosition(*std::exchange(leftYardAt_, {}));
  if (const auto door = BirthCell()) PlaceOn(*door);
  Owner().SetLocalScale(originalScale);
  ctrl->SetAutoMove(true);
}

void NpcView::OnFrame() {
  if (npcAiFsmMgr) npcAiFsmMgr->OnAiUpdate();
  if (npcFsmMgr) npcFsmMgr->OnFsmUpdate();
}

TYPES(NpcView);

}  // namespace game
