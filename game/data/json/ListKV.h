// ListKV is a list of key and value pairs, which is how the protocol carries a map. A key may occur more than once.
#pragma once

#include "game/Common.h"

namespace game {

template <class K>
struct ListKV {
  K Key{};
  std::string Value{};

  std::string ToString() const { return fmt::format("[{},{}]", Key, Value); }
  FIELDS(ListKV, Key, Value)
};

struct ListKVTools {
  template <class K>
  static void Add(std::vector<ListKV<K>>& list, std::type_identity_t<K> key, std::string value) {
    list.push_back({std::move(key), std::move(value)});
  }

  template <class K>
  static std::optional<std::string> Get(const std::vector<ListKV<K>>& list, const std::type_identity_t<K>& key) {
    for (const ListKV<K>& pair : list)
      if (pair.Key == key) return pair.Value;
    return std::nullopt;
  }

  template <class K>
  static std::vector<std::string> GetAll(const std::vector<ListKV<K>>& list, const std::type_identity_t<K>& key) {
    std::vector<std::string> values;
    for (const ListKV<K>& pair : list)
      if (pair.Key == key) values.push_back(pair.Value);
    return values;
  }
};

}  // namespace game
