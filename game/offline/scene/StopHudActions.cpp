// HudActions at a stop: the windows that stops share with matches give the hero orders through them.
#include "engine/scene/World.h"
#include "game/battle/hud/HudActions.h"
#include "game/core/Provided.h"
#include "game/data/Model.h"
#include "game/data/outings/DungeonFinishData.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/framework/ui/UIWindows.h"
#include "game/input/camera/SceneCamera.h"
#include "game/offline/Offline.h"
#include "game/offline/houses/HouseMapData.h"
#include "game/offline/houses/SearchDoorObj.h"
#include "game/offline/road/RoadStop.h"
#include "game/offline/road/StopPlan.h"
#include "game/offline/scene/SceneTriggers.h"

namespace game::offline {
namespace {

// IsToBeEmptied excludes the sacks that characters have dropped and the heaps of bricks, which never run out.
bool IsToBeEmptied(const BoxCollectionUnit& box) {
  return !box.isDesWhenEmpty && box.searchType != OffLineType::BrickPick;
}

bool IsWorthAVisit(Object& place) {
  const auto* box = place.Get<BoxCollectionUnit>();
  return !box || box->IsWorthSearching();
}

PlaceSketch::Ground GroundOfStop(const StopPlan& stop, Int2 spot) {
  using enum PlaceSketch::Ground;
  const char sign = stop.Area().At({spot.x, stop.Area().Depth() - 1 - spot.y});
  if (sign == ' ') return Nothing;
  if (sign == '~') return Water;
  if (sign == 'M' || StopPlan::IsOneOf(sign, StopPlan::kWoods)) return Growth;
  if (StopPlan::IsOneOf(sign, StopPlan::kFences)) return Wall;
  return StopPlan::IsBlocked(sign) ? Obstacle : StopPlan::IsOneOf(sign, ":=-_+") ? Way : Bare;
}

class StopHudActions : public HudActions {
 public:
  static HudActions* WhileOnAStop() {
    static StopHudActions actions;
    return OffLineScene::Current() && OffLineScene::Current()->playerView ? &actions : nullptr;
  }

  void Take(const Container& from, const ItemInfo& stack) override {
    WithHolder(from,
               [&](auto* holder) { Hero().methodCtrl->GetTargetItem(holder, int(stack.itemType), stack.itemID); });
    CloseIfEmpty(from);
  }

  void TakeAll(const Container& from) override {
    WithHolder(from, [](auto* holder) { Hero().methodCtrl->GetAllItem(holder); });
    CloseIfEmpty(from);
  }

  void CloseList(const Container& shown) override {
    if (dynamic_cast<HouseMapUnit*>(shown.holder.Get())) return UIWindows::CloseWindow(WindowID::RoleItemListPanel);
    Hero().methodCtrl->CloseListItemUI();
  }

  void Drop(const ItemInfo& stack) override {
    if (ItemUtil::SetItem(&Hero(), stack.itemType, stack.itemID, -stack.itemCount, false))
      OffLineScene::Current()->LayDown(stack);
  }

  void Throw(Vec2 stick) override {
    Hero().inputCtrl->Ask(Behaviour::Throw, OffLineScene::Current()->camera()->JoyStickToWorld(stick));
  }

  void FindWayOut() override { Hero().inputCtrl->FindWayOut(); }

  Vitals HeroVitals() const override { return {Hero().Numbers().hp, Hero().Numbers().realMaxHp, Hero().Numbers().vit}; }

  int WeaponInHand() const override { return Hero().Numbers().weaponId; }

  std::string OfferedFind() const override { return Hero().inputCtrl->near ? Hero().inputCtrl->near->thingName : ""; }

  TouchOffer Offered() const override { return Hero().inputCtrl->Offered(); }
  bool IsAtCar() const override { return Hero().isAtCar; }

  int Dressing() const override { return PlayerOffLineMethodCtrl::BandageId(); }

  std::vector<Thing> Things() const override {
    std::vector<Thing> things;
    for (const Ref<Object>& box : OffLineScene::Current()->goods)
      if (box && box->IsActive() && IsWorthAVisit(*box)) things.push_back({box, box->Position()});
    return things;
  }

  PlaceSketch Sketch() const override {
    const auto* road = World::Current().FindByType<RoadStop>();
    if (!road) return {};
    const auto stop = std::make_shared<const StopPlan>(road->plan);
    PlaceSketch sketch{{}, {stop->Area().Width() - 1, stop->Area().Depth() - 1}, [stop](Int2 spot) {
                         return GroundOfStop(*stop, spot);
                       }};
    sketch.beyond = sketch.AroundTheEdge(sketch.low, sketch.high);
    if (const auto* exit = World::Current().FindByType<PlayerExitTrigger>())
      sketch.signs.push_back({"exit", exit->Owner().Position(), true});
    for (const auto* door : World::Current().FindAllByType<SearchDoorObj>())
      sketch.signs.push_back({"door", door->Owner().Position()});
    return sketch;
  }

  bool IsStop() const override { return true; }
  bool CanUseCar() const override {
    return Hero().state != CharactorState::Die && !OffLineScene::Current()->IsClosed();
  }
  void ComeToCar() override {
    Hero().inputCtrl->ClearAutoMove();
    Hero().inputCtrl->StandStill();
    Hero().Wishes().inDepot = true;
  }
  void LeaveCar() override { Hero().Wishes().inDepot = false; }
  void GoToOffer() override { Hero().inputCtrl->Ask(Behaviour::Search); }
  void DriveOff() override { Hero().Leave(); }
  bool AsksToDriveOff() const override { return Hero().AsksToLeave(); }
  void OpenDoor() override {
    if (!OffLineScene::Current()->IsClosed()) Hero().inputCtrl->Ask(Behaviour::OpenDoor);
  }
  bool IsAtDoor() const override { return Hero().Wishes().door && !Hero().inputCtrl->near; }
  bool IsHouseEmpty() const override {
    const SearchDoorObj* door = Hero().Wishes().door.Get();
    return door && door->houseData && door->houseData->IsSearchedAndEmpty();
  }
  INoise* Listener() const override { return &Hero(); }

  void Follow(Component& npc) override {
    const auto* view = dynamic_cast<NPCOfflineView*>(&npc);
    if (view && view->normalModel && view->normalModel->followInfo) view->normalModel->followInfo->UIEventTrigger();
  }

  Boxes CountBoxes() const override {
    Boxes boxes;
    for (const Ref<Object>& thing : OffLineScene::Current()->goods) {
      auto* box = thing ? thing->Get<BoxCollectionUnit>() : nullptr;
      if (!box || !IsToBeEmptied(*box)) continue;
      ++boxes.all;
      boxes.left += box->HoldsSomething();
    }
    return boxes;
  }

  bool HasFinds() const override { return !Hero().Finds().empty(); }

 private:
  void CloseIfEmpty(const Container& shown) {
    auto* holder = dynamic_cast<LootHolder*>(shown.holder.Get());
    if (holder && !holder->HoldsSomething()) CloseList(shown);
  }

  static PlayerOffLineView& Hero() { return *OffLineScene::Current()->playerView; }

  static void WithHolder(const Container& container, auto act) {
    if (auto* box = dynamic_cast<BoxCollectionUnit*>(container.holder.Get())) act(box);
    if (auto* house = dynamic_cast<HouseMapUnit*>(container.holder.Get())) act(house);
  }
};

}  // namespace

PROVIDES(HudActions, StopHudActions::WhileOnAStop());

}  // namespace game::offline
