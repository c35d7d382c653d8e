// The rules of a battle are services, one for each concern. Service<> finds those of the current battle by class:
//   Service<HpService>().AddPlayerCurrHp(player, -damage);
// A service with several forms (input, views, the network) is reached by its interface.
#pragma once

#include "game/Common.h"
#include "game/battle/world/StateHash.h"
#include "game/data/outings/RelayInfo.h"

namespace game {

class Services;

// ServiceTable is what the services of a battle start from.
struct ServiceTable {
  RelayInfo* relayInfo = nullptr;
  Ref<Object> viewTans{};  // the parent of all figures
  FIELDS(ServiceTable, relayInfo, viewTans)
};

class IService {
 public:
  virtual ~IService() = default;

  // DoInit, DoAwake and DoStart each run over all services, in the order of their registration, before the next begins.
  virtual void DoInit(const ServiceTable&) {}
  virtual void DoAwake(Services&) {}
  virtual void DoStart() {}
  virtual void DoDestroy() {}

  // Hash adds what clients must agree on. A service that keeps such a thing opens a section for it.
  virtual void Hash(StateHash&) const {}
};

// ServiceHolder is the base of the services that are no scene components.
class ServiceHolder : public Entry, public IService {
 public:
  FIELDS(ServiceHolder)
};

class Services : public Hookable {
 public:
  virtual ~Services() = default;

  // AddService makes an S and registers it under `Key`. A service that overwrites another takes its place in the order.
  template <class Key, class S = Key>
  Key& AddService(bool overwrite = true) {
    if (Key* present = GetService<Key>(); present && !overwrite) return *present;
    auto made = std::make_unique<S>();
    Key& added = AddService<Key>(*made);
    owned_.push_back(std::move(made));
    return added;
  }

  // This AddService registers a component of the scene, which the scene keeps.
  template <class Key>
  Key& AddService(std::type_identity_t<Key>& service) {
    Register(KeyOf<Key>(), service, Key::kName);
    return service;
  }

  template <class Key>
  Key* GetService() const {
    const size_t key = KeyOf<Key>();
    return key < byKey_.size() ? static_cast<Key*>(byKey_[key]) : nullptr;
  }

  // GetServiceNamed is for scripts. It takes the name of the service's class or interface.
  Entry* GetServiceNamed(const std::string& name) const;
  std::vector<IService*> GetAllServices() const;

  virtual void Initialize();
  virtual void TearDown();

  ServiceTable table;
  FIELDS(Services, table)

 private:
  struct Registration {
    size_t key = 0;
    std::string_view name{};
    Ref<IService> service{};  // a Ref, because a scene's component may go before the battle does
  };

  static size_t NextKey();
  template <class Key>
  static size_t KeyOf() {
    static const size_t key = NextKey();
    return key;
  }
  void Register(size_t key, IService& service, std::string_view name);

  std::vector<IService*> byKey_;
  std::vector<Registration> order_;
  std::vector<std::unique_ptr<IService>> owned_;
};

// GameServices makes the standard services of a battle.
class GameServices : public Services {
 public:
  GameServices();
  FIELDS(GameServices)

  // The services of the current battle; null before Initialize and after TearDown.
  static GameServices* sharedInstance();

  void Initialize() override;
  void TearDown() override;

 private:
  bool running_ = false;
};

// CurrentServices throws outside a battle.
Services& CurrentServices();
[[noreturn, gnu::cold]] void ThrowNoService(std::string_view name);

template <class Key>
Key& Service() {
  Key* service = CurrentServices().GetService<Key>();
  if (!service) ThrowNoService(Key::kName);
  return *service;
}

}  // namespace game
