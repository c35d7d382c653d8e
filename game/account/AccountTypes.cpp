#include "game/account/AccountTypes.h"

#include "game/account/LoginBehaviour.h"

namespace game {

void RegisterAccountTypes(TypeTable& types) {
  types.Add<LoginBehaviour>();
}

}  // namespace game
