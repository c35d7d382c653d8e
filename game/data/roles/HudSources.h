// What fighters and things show the battle HUD, in matches and at stops alike: IHpBar for the owners of overhead bars,
// INoise for the sources of noise, and the records that travel in the HUD's messages. Send the two as the interface:
//   SendMsgEasy<IHpBar*>(PvP_RoleBloodBarPanel::SetWhichIHpBar, this, true);
#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Object.h"
#include "game/data/tables/rows/Battle.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

// BloodType says which list of bars it belongs to: the player's own; monsters and things; other players; buildings.
enum class BloodType { Main, Other, Monster, Build };
ENUM(BloodType, Main, Other, Monster, Build)

class IHpBar {
 public:
  virtual ~IHpBar() = default;

  virtual engine::Vec3 ScreenPoint() const = 0;  // on the canvas
  virtual float HpRate() const = 0;
  virtual BloodType GetBloodType() const = 0;
  virtual bool LayerHide() const { return false; }
  virtual bool IsHarmless() const { return false; }  // to the player
  virtual float DisableHpRate() const { return 0; }  // the share that radiation blocks
  virtual float VitRate() const { return 0; }
  virtual bool isShowTime() const { return false; }
  // These are for owners that register and unregister on request.
  virtual void HpBarConstruct() {}
  virtual void HpBarDestruct() {}

  engine::Ref<engine::Object> HpBar;  // the widget that the panel has lent
  bool ScreenShow = false;
  float HpBarTime = 0;
};

class INoise {
 public:
  virtual ~INoise() = default;

  virtual engine::Vec3 Point() const = 0;
  virtual RoleNoiseState NoiseLv() const = 0;

  // NoiseObj is the marker that the panel has attached, and isShow says whether it is visible. A source that is never
  // marked need not keep them.
  virtual engine::Object* NoiseObj() const { return nullptr; }
  virtual void SetNoiseObj(engine::Object* /*marker*/) {}
  virtual bool isShow() const { return false; }
  virtual void SetIsShow(bool /*shown*/) {}
};

enum class DamageInfoType { None, Hurt, Heal, Define_Good, Define_Normal, Define_Adverse, PlayerDmg, HeadShot };
ENUM(DamageInfoType, None, Hurt, Heal, Define_Good, Define_Normal, Define_Adverse, PlayerDmg, HeadShot)

// RoleDamageInfo is a number that floats up from a bar.
struct RoleDamageInfo {
  DamageInfoType type{};
  engine::Ref<IHpBar> hpbar{};
  bool isHead = false;
  int damage = 0;           // a loss is negative
  bool isSpeaking = false;  // a speech bubble stands over the bar
  FIELDS(RoleDamageInfo, type, hpbar, isHead, damage, isSpeaking)
};

// A row of a container's list.
struct RoleItemListPanelSetItemData {
  int itemID = 0;
  ItemType itemType{};
  int num = 0;
  FIELDS(RoleItemListPanelSetItemData, itemID, itemType, num)
};

// A stack of the bag after a change.
struct PvP_RoleCollectItemBagPanelView_ItemData {
  int itemId = 0, itemNum = 0;
  ItemType itemType{};
  FIELDS(PvP_RoleCollectItemBagPanelView_ItemData, itemId, itemNum, itemType)
};

}  // namespace game
