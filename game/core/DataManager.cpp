/*
 * Opens listener registration and broadcasting to scripts; Dispose, which drops all listeners, is
 * not in the exposed list.
 */
#include "game/core/DataManager.h"

#include "game/Common.h"

namespace game::scriptframe {

const bool kDataManagerExposed = script::Expose<&DataManager::Instance, &DataManager::AddListener,
                                                &DataManager::RemoveListener, &DataManager::Broadcast>();

LIVE_FIELDS(DataManager, data_message_center);

}  // namespace game::scriptframe
