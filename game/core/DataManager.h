// DataManager tells the models of the scripts' windows that some data has changed.
#pragma once

#include "game/core/MessageCenter.h"
#include "game/core/Singleton.h"

namespace game::scriptframe {

class DataManager : public Singleton<DataManager> {
 public:
  FIELDS(DataManager)

  void AddListener(const std::string& key, const Callable& listener) { data_message_center.Add(key, listener); }
  void RemoveListener(const std::string& key, const Callable& listener) { data_message_center.Remove(key, listener); }
  void Broadcast(const std::string& key, const Values& args) const { data_message_center.Broadcast(key, args); }
  void Dispose() override {
    HOOK_INLINE(&DataManager::Dispose, this);
    data_message_center.Clear();
  }

 private:
  MessageCenter data_message_center;
};

}  // namespace game::scriptframe
