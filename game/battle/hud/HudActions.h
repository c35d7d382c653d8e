// All that the battle's windows do and ask, so that they need not know which kind of fight they show. This class is a
// match's: it changes nothing, and leaves presses for the next command. A stop on the road overrides it and says
// PROVIDES(HudActions, …) while it runs.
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

// The key that takes an offer, pressed where nothing else is offered; and whoever was to be led out is out.
MESSAGE_GROUP(Companions, 41010, 41014, Invite, Arrived)
// Whoever would leave a stop is asked first if the boot cannot take all that he has.
MESSAGE_GROUP(AtTheCar, 41015, 41019, AskToDriveOff)

// Metres from his feet up to the bar that says how far he is with what he does.
inline constexpr float kBarOverHead = 2.9f;

class HudActions {
 public:
  // Whose list is open: a thing of a match by its serial number, or a box or a house of a stop.
  struct Container {
    int listId = -1;
    Ref<Component> holder{};
  };
  struct Vitals {
    float hp = 0, hpMax = 0, vit = 0;

    // In whole points: the most as on his sheet at home, and what the numbers over his head have left of it.
    int Most() const { return int(hpMax); }
    int Left() const { return std::max(Most() - int(hpMax - hp), int(hp > 0)); }
  };
  struct Boxes {
    int left = 0, all = 0;
  };
  // Something worth a tag.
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
  virtual void Throw(Vec2 stick);  // its offset, as on the screen
  virtual void FindWayOut();

  virtual Vitals HeroVitals() const;
  virtual int WeaponInHand() const;  // a melee arm's row
  virtual int Dressing() const;      // the pill on the belt
  bool IsSearching() const;          // in a match, until the list opens
  // The arm that he has brought along and still wears. None if he wears none there, or has found a better one.
  const ArmCommonFix* FromHome(EquipShowType slot) const;
  std::string NameOf(const IHpBar& owner) const;  // of another player; empty for all else
  virtual std::vector<Thing> Things() const;
  virtual PlaceSketch Sketch() const;
  // Names what he could pick up here, and says of a weapon or an armour whether it is better than his own.
  virtual std::string OfferedFind() const;
  // The HUD hears of a change of these two. A panel that is built anew asks for them.
  virtual TouchOffer Offered() const;
  virtual bool IsAtCar() const { return false; }

  // Only a stop has these.
  virtual bool IsStop() const { return false; }
  virtual bool CanUseCar() const { return false; }
  virtual void ComeToCar() {}  // until he leaves it, he stands there
  virtual void LeaveCar() {}
  virtual void GoToOffer() {}  // to the thing that he could take
  virtual void DriveOff() {}
  virtual std::vector<ItemInfo> LeftByTheBoot() const { return {}; }  // if he drove off as he is
  virtual void OpenDoor() {}
  virtual bool IsAtDoor() const { return false; }  // and at no box
  virtual void Follow(Component& /*npc*/) {}
  virtual INoise* Listener() const { return nullptr; }
  virtual Boxes CountBoxes() const { return {}; }
  virtual bool IsChased() const { return false; }
  virtual bool HasFinds() const { return false; }  // in his bag
};

// Leaves a use and a press for the next command of the match.
void PressInMatch(PVPKeyCode key, InputCmdUseType use, int id, int count);

}  // namespace game
