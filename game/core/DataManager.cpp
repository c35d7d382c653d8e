#include "game/core/DataManager.h"

#include "game/Common.h"

namespace game::scriptframe {

const bool kDataManagerExposed = script::Expose<&DataManager::Instance, &DataManager::AddListener,
                                                &DataManager::RemoveListener, &DataManager::Broadcast>();

}  // namespace game::scriptframe
