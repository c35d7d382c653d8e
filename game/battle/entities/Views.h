// Through these interfaces the simulation tells a figure what happened. Nothing that a view answers decides anything,
// so a battle without views plays the same.
#pragma once

#include "game/Common.h"
#include "game/data/roles/FxEnum.h"
#include "game/data/roles/HudSources.h"

namespace game {

class PlayerEntity;

// The name of each PlayerAnimState is also the name of its animator trigger.
enum class PlayerAnimState {
  Move_Normal,
  Move_Sneak,
  Move_Sprint,
  Move_Jogging,
  Idle_Normal,
  Idle_Sneak,
  Idle_Injurny,
  Atk_Quan_1,
  Atk_Quan_2,
  Atk_Bat_1,
  Atk_Bat_2,
  Atk_Axe_1,
  Atk_Axe_2,
  Atk_Knife_1,
  Atk_Knife_2,
  Atk_Skill_Bat_1,
  Atk_Skill_Axe_1,
  Atk_Skill_Dao_1,
  ThrowStone,
  LayDown_Forward,
  LayDown_Back,
  MakeStuff,
  UseItem,
  Pick,
  Search,
  Eat,
  Hurt,
  Stun,
  Die,
  ChangeWeapon,
  Defence
};
ENUM(PlayerAnimState, Move_Normal, Move_Sneak, Move_Sprint, Move_Jogging, Idle_Normal, Idle_Sneak, Idle_Injurny,
     Atk_Quan_1, Atk_Quan_2, Atk_Bat_1, Atk_Bat_2, Atk_Axe_1, Atk_Axe_2, Atk_Knife_1, Atk_Knife_2, Atk_Skill_Bat_1,
     Atk_Skill_Axe_1, Atk_Skill_Dao_1, ThrowStone, LayDown_Forward, LayDown_Back, MakeStuff, UseItem, Pick, Search, Eat,
     Hurt, Stun, Die, ChangeWeapon, Defence)

// An IView is a component of a scene object. Every operation does nothing unless overridden.
class IView {
 public:
  virtual ~IView() = default;

  virtual Vec3 position() const { return {}; }
  virtual Vec3 rotation() const { return {}; }  // the direction in which the figure faces
  virtual void set_position(Vec3) {}
  virtual void set_rotation(Vec3) {}
  virtual void Show() {}
  virtual void Hide() {}
  virtual void Link(Entry& /*entity*/) {}
  virtual void Unlink() {}

  // Bar and Figure are for the HUD's messages.
  virtual IHpBar* Bar() { return nullptr; }
  virtual Object* Figure() { return nullptr; }
};

class IPlayerView : public virtual IView {
 public:
  virtual void SetFx(FxEnum, SetFxState, float /*speed*/ = 0) {}
  virtual void PlayNoiseParticle(RoleNoiseState) {}
  virtual void PlayRadiation(float /*seconds*/) {}
  virtual void DeadDelay() {}   // the figure disappears a little later
  virtual void BlowLanded() {}  // the player's own blow hit something

  // For the local player's input, which is no part of the simulation.
  virtual bool SeesFoe() const { return false; }  // near enough to strike
  virtual void GetAtkPos() {}                     // writes the right stick
  virtual void ShowThrow(bool /*shown*/) {}       // the arrow where a stone will fly

  virtual void PortalPosition(Vec3) {}  // the figure jumps there
  virtual void LeftPortal() {}          // comes at every step that leads through no door

  virtual void ChangeSound(int /*roomId*/) {}
  virtual void SearchSound(bool /*on*/) {}
  virtual void JoggingSound(bool /*on*/) {}
  virtual void SetVolume(float /*factor*/) {}
};

// VIEW_LISTENER makes a value of a player, and the interface through which a view hears of its changes. A view adds
// itself to the entity's lists, and is told after each pass.
#define VIEW_LISTENER(Name, Value)                                \
  class I##Name##Listener {                                       \
   public:                                                        \
    virtual ~I##Name##Listener() = default;                       \
    virtual void On##Name(PlayerEntity& entity, Value value) = 0; \
  };                                                              \
  struct Name##Component {                                        \
    Value value{};                                                \
    FIELDS(Name##Component, value)                                \
  };                                                              \
  struct Name##ListenerComponent {                                \
    std::vector<Ref<I##Name##Listener>> value{};                  \
    FIELDS(Name##ListenerComponent, value)                        \
  };
VIEW_LISTENER(ViewAnim, PlayerAnimState)
VIEW_LISTENER(ViewAnimSpeed, float)
VIEW_LISTENER(ViewEquipBodyId, int)
VIEW_LISTENER(ViewEquipHandId, int)
VIEW_LISTENER(ViewEquipHeadId, int)
VIEW_LISTENER(ViewWeaponBagId, int)
VIEW_LISTENER(ViewWeaponUseId, int)  // the weapon in hand; rules read only this value
#undef VIEW_LISTENER

}  // namespace game
