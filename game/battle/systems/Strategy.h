// The first two systems of a pass. Strategy strikes out what a command may not do, and asks for the state that the rest
// calls for; Promotion makes the request with the highest priority the current state.
#pragma once

#include "game/battle/systems/Pass.h"

namespace game {

class Strategy : public PassSystem {
 public:
  using PassSystem::PassSystem;

  virtual bool Check_Net(PlayerEntity& player);  // false for a player who has left
  virtual void Check_Dead(PlayerEntity& player);
  virtual void Check_Front(PlayerEntity& player);
  virtual void Check_After(PlayerEntity& player);

 private:
  void Step(Turn& turn) override;
};

#define NAMED_STRATEGY(Name, Base, pass)                                         \
  NAMED_SYSTEM(Name, Base, pass,                                                 \
               SYSTEM_STEP(Name, Base, bool, Check_Net, PlayerEntity&)           \
                   SYSTEM_STEP(Name, Base, void, Check_Dead, PlayerEntity&)      \
                       SYSTEM_STEP(Name, Base, void, Check_Front, PlayerEntity&) \
                           SYSTEM_STEP(Name, Base, void, Check_After, PlayerEntity&))
IN_BOTH_PASSES(NAMED_STRATEGY, Strategy, Strategy);

class Promotion : public PassSystem {
 public:
  using PassSystem::PassSystem;

 private:
  void Step(Turn& turn) override;
};
IN_BOTH_PASSES(NAMED_SYSTEM, Request, Promotion);

}  // namespace game
