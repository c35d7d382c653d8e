// The two ways to let the player choose heroes for a job:
//   PersonManager::GetInstance().Show(true, -1, BuildFunc::Make, building, chosenSoFar, callback);
//   MsgCenter::SendMsgEasy(UIRoleSelectList_New::Show, RoleSelectParameter{building, BuildFunc::Make},
//   RoleListDelegate(…));
// When enough heroes are chosen, the first list locks the other rows, and the second drops the earliest choice. Only
// the second knows emblems.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/tables/rows/BuildType.h"

namespace game {

enum class EPersonSelectBtn { OK, Cancel, Auto };
ENUM(EPersonSelectBtn, OK, Cancel, Auto)

using PersonOKCallback = Action<EPersonSelectBtn, const std::vector<int>&>;  // only OK comes with heroes
using RoleListDelegate = Action<const std::vector<int>&>;

// A building's type, or one of the two kinds of arms that the weapon works make.
enum class BuildType_Emblem {
  None,
  Fence = int(BuildType::Fence),
  ThroughDoor,
  VegetationPool,
  BigIronDoor,
  CraftsmanTable,
  MixMachine,
  CrushMachine,
  Training,
  WaterPump,
  Cook,
  RadiationMachine,
  BiochemicalTable,
  TreatMent,
  SignalTower,
  Fence5,
  Desk,
  WeaponFactory,
  Gramophone,
  DefenseDoor,
  Rubbish1 = int(BuildType::Rubbish1),
  Rubbish2,
  Rubbish3,
  Rubbish4,
  WeaponFactory_Weapon = 10271,
  WeaponFactory_Arm
};
ENUM(BuildType_Emblem, None, Fence, ThroughDoor, VegetationPool, BigIronDoor, CraftsmanTable, MixMachine, CrushMachine,
     Training, WaterPump, Cook, RadiationMachine, BiochemicalTable, TreatMent, SignalTower, Fence5, Desk, WeaponFactory,
     Gramophone, DefenseDoor, Rubbish1, Rubbish2, Rubbish3, Rubbish4, WeaponFactory_Weapon, WeaponFactory_Arm)

struct RoleSelectParameter {
  std::shared_ptr<BuildingNet> buildingNet{};
  BuildFunc workType = BuildFunc::None;
  BuildType_Emblem workEmblem = BuildType_Emblem::None;
  std::vector<int> chosen{};  // the heroes chosen so far
  FIELDS(RoleSelectParameter, buildingNet, workType, workEmblem, chosen)

  bool IsTreatment() const {
    return workType == BuildFunc::Make && buildingNet && buildingNet->Kind() == BuildType::TreatMent;
  }
};

// IHeroAdvice tells which hero the advisers would send to a building. The advice engine PROVIDES it.
class IHeroAdvice {
 public:
  virtual int AdvisedHero(BuildType building) const = 0;  // 0: no hero

 protected:
  ~IHeroAdvice() = default;
};

class PersonManager : public Hookable {
 public:
  static constexpr int kAsManyAsNeeded = -1;

  RoleListDelegate roleListCallEvent;  // for scripts
  std::vector<int> selectedRoleList;   // the heroes that the work list last confirmed
  FIELDS(PersonManager, roleListCallEvent, selectedRoleList)

  static PersonManager& GetInstance() {
    HOOK_INLINE(&PersonManager::GetInstance);
    return PerWorld<PersonManager>();
  }
  static void Destroy();

  void Show(bool isShowAutoBtn, int workCount, BuildFunc buildFunc, const std::shared_ptr<BuildingNet>& buildInfo,
            const std::vector<int>& roleIdList, const PersonOKCallback& callback);
  Object* CreatePersonListView();
  void Close(Object* list);
};

}  // namespace game
