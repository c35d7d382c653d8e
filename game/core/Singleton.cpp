// BootObject, the parent of all component managers.
#include "game/core/Singleton.h"

#include "game/Common.h"

namespace game::scriptframe {

Object& BootObject() {
  Object* boot = World::Current().Root().FindChild("Boot");
  if (!boot) boot = &Object::Create("Boot");
  boot->KeepAcrossScenes();
  return *boot;
}

}  // namespace game::scriptframe
