#include "game/base/heroes/NpcView.h"

#include "engine/navigation/NavGrid.h"
#include "game/audio/SoundPlayer.h"
#include "game/base/heroes/NpcMgr.h"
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

bool NpcView::Stands() const {
  return ctrl && ctrl->move->canMove && !ctrl->move->target && !leftYardAt_;
}

// PlaceAside is empty unless the hero stands inside the old man, who has come to a halt, or inside another hero.
std::optional<Vec3> NpcView::PlaceAside() {
  constexpr float kElbowroom = 0.95f, kStep = 1.15f;
  constexpr float kTurns[] = {0, 45, -45, 90, -90, 135, -135, 180};
  const Yard* yard = Yard::Current();
  const NavGrid* ground = yard ? yard->AStarGraph() : nullptr;
  const NpcMgr* heroes = NpcMgr::Instance();
  if (!Stands() || !ground || !heroes) return {};
  const Vec3 here = Owner().Position().Flat();
  std::vector<Vec3> others;
  const Vec3 oldMan = yard->oldMan ? yard->oldMan->Position().Flat() : Vec3{};
  if (std::exchange(oldManAt_, oldMan) == oldMan) others.push_back(oldMan);
  for (const auto& [id, hero] : heroes->currActiveNpc)
    if (hero && id < currNpcId && hero->Stands()) others.push_back(hero->Owner().Position().Flat());
  const auto isTaken = [&](Vec3 place) {
    return std::ranges::any_of(others, [&](Vec3 other) { return Distance(other, place) < kElbowroom; });
  };
  const auto inside = std::ranges::find_if(others, [&](Vec3 other) { return Distance(other, here) < kElbowroom; });
  if (inside == others.end()) return {};
  const Vec3 away = here == *inside ? Owner().Right() : (here - *inside).Normalized();
  for (const float turn : kTurns) {
    const Vec3 place = *inside + Quat::Euler({0, turn, 0}) * away * kStep;
    if (ground->IsFree(place) && !isTaken(place)) return place;
  }
  return {};
}

void NpcView::MakeWay(Vec3 place) {
  HOOK(&NpcView::MakeWay, this, place);
  askedTo_ = place;
}

// StepsAside makes room, and then goes on with what the hero did. It is true on the way.
bool NpcView::StepsAside() {
  const std::optional<Vec3> asked = std::exchange(askedTo_, {});
  if (!stance_) {
    const std::optional<Vec3> place = asked && Stands() ? asked : PlaceAside();
    if (!place) return false;
    stance_ = {AiState(), npcFsmMgr->currNpcState_Enum, Owner().Rotation()};
    ctrl->Move(*place, currNpcData->walkSpeed);
    npcFsmMgr->ChangeFsmState(NpcState::Walk, true);
    return true;
  }
  const bool isStillMeant = stance_->order == AiState();
  if (isStillMeant && !IsOver(ctrl->move->EndOfWay())) return true;
  if (isStillMeant) {
    const Quat turned = RotateTowards(Owner().Rotation(), stance_->facing, ctrl->move->turnSpeed * Clock::Delta());
    Owner().SetRotation(turned);
    if (turned != stance_->facing) return true;
  }
  ctrl->Stop();
  if (isStillMeant) npcFsmMgr->ChangeFsmState(stance_->animation, true);
  stance_.reset();
  return false;
}

void NpcView::OnFrame() {
  if (npcAiFsmMgr && !StepsAside()) npcAiFsmMgr->OnAiUpdate();
  if (npcFsmMgr) npcFsmMgr->OnFsmUpdate();
}

TYPES(NpcView);

}  // namespace game
