#include "game/account/AccountTypes.h"

#include "game/account/Event_Teach.h"
#include "game/account/LoginBehaviour.h"
#include "game/account/LoginScene.h"
#include "game/account/LoginView.h"

namespace game {

void RegisterAccountTypes(TypeTable& types) {
  types.Add<LoginBehaviour, LoginScene, LoginView, Event_Teach>();
}

}  // namespace game
