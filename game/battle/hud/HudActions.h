// HudActions is all that the battle's windows do and ask, so that they need not know which kind of fight they show.
// This class is for a match: it changes nothing, and leaves presses for the next command. A stop on the road overrides
// it, and says PROVIDES(HudActions, …) while it runs.
#pragma once

#include "game/Common.h"
#include "game/battle/hud/maps/PlaceSketch.h"
#include "game/battle/lockstep/InputCmd.h"
#include "game/data/roles/Fighter.h"
#include "game/data/roles/HudSources.h"
#include "game/data/tables/rows/ItemType.h"
#include "game/framework/MessageIds.h"
#include "game/input/InputCheckData.h"

namespace game {

// Invite is sent for a press of the touch key where nothing else is offered, and takes the offer of people to come
// along. Arrived is sent when a character that the hero leads has reached its goal.
MESSAGE_GROUP(Companions, 41010, 41014, Invite, Arrived)

// Metres from the hero's feet up to the bar that shows the progress of the hero's work.
inline constexpr float kBarOverHead = 2.9f;

class HudActions {
 public:
  // Container says whose list is open: that of a thing of a match, by its serial number, or that of a box or a house of
  // a stop.
  struct Container {
    int listId = -1;
    Ref<Component> holder{};
  };
  struct Vitals {
    float hp = 0, hpMax = 0, vit = 0;

    // These are whole points: the full health as on the hero's sheet at home, and what the damage numbers have left of
    // it.
    int Most() const { return int(hpMax); }
    int Left() const { return std::max(Most() - int(hpMax - hp), int(hp > 0)); }
  };
  struct Boxes {
    int left = 0, all = 0;
  };
  // Thing is something worth a tag.
  struct Thing {
    Ref<Entry> what{};
    Vec3 place{};
  };

  static HudActions& Current();
  virtual ~HudActions() = default;

  virtual void Take(const Container& from, const ItemInfo& stack);
  virtual void TakeAll(const Container& from);
  virtual void CloseList(const Container& shown);
  virtual void Drop(const ItemInfo& stack);
  virtual void Throw(Vec2 stick);  // `stick` is the stick's offset on the screen
  virtual void FindWayOut();

  virtual Vitals HeroVitals() const;
  virtual int WeaponInHand() const;  // the row of a melee weapon
  virtual int Dressing() const;      // the pill that hangs on the hero's belt
  bool IsChased() const;             // in a match, by a monster
  bool IsSearching() const;          // in a match, from the start of a search until the list opens
  // FromHome returns the arm that the hero has brought along and still wears. Null if there is none in that slot, or if
  // the hero has found a better one.
  const ArmCommonFix* FromHome(EquipShowType slot) const;
  std::string NameOf(const IHpBar& owner) const;  // the name of another player; empty for all other owners
  virtual std::vector<Thing> Things() const;
  virtual PlaceSketch Sketch() const;
  // OfferedFind names what the hero could pick up here, and says whether a weapon is better than the hero's own.
  virtual std::string OfferedFind() const;
  // The HUD hears of changes of Offered and IsAtCar by messages. A panel that is built anew calls these functions.
  virtual TouchOffer Offered() const;
  bool IsAtStall() const;  // the messages call a trader's stall a thing to search
  virtual bool IsAtCar() const { return false; }

  // The functions below are for stops only.
  virtual bool IsStop() const { return false; }
  virtual bool CanUseCar() const { return false; }
  virtual void ComeToCar() {}  // the hero stands at the car until LeaveCar
  virtual void LeaveCar() {}
  virtual void GoToOffer() {}  // sends the hero to the thing on offer
  virtual void DriveOff() {}
  virtual bool AsksToDriveOff() const { return false; }  // whether DriveOff would ask first
  virtual void OpenDoor() {}
  virtual bool IsAtDoor() const { return false; }      // at a door, and at no box
  virtual bool IsHouseEmpty() const { return false; }  // the house at the door has been searched, and nothing is left
  virtual void Follow(Component& /*npc*/) {}
  virtual INoise* Listener() const { return nullptr; }
  virtual Boxes CountBoxes() const { return {}; }
  virtual bool HasFinds() const { return false; }  // the hero's bag has finds in it
};

// PressInMatch leaves a use and a press for the next command of the match.
void PressInMatch(PVPKeyCode key, InputCmdUseType use, int id, int count);

}  // namespace game
