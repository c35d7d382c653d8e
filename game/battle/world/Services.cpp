/*
 * Keeps a battle's services under number keys for quick access, and in a list that fixes the order
 * of their lifecycle calls. Register fills both, Initialize and TearDown walk the list, and
 * GameServices adds a flag that hides the set from sharedInstance unless it is running.
 */
#include "game/battle/world/Services.h"

#include "game/battle/world/BattleWorld.h"

namespace game {
namespace {

// WithoutI makes one name of a service's class and its interface, such as InputService and IInputService.
std::string_view WithoutI(std::string_view name) {
  // The second capital tells a prefix from a name that merely begins with I: IInputService loses
  // its I, InputService keeps it.
  const bool isInterface = name.size() > 1 && name[0] == 'I' && name[1] >= 'A' && name[1] <= 'Z';
  return isInterface ? name.substr(1) : name;
}

}  // namespace

size_t Services::NextKey() {
  // One count serves all Services objects. Keys run from 0 without gaps, which lets Register use
  // them as indices.
  static size_t keys = 0;
  return keys++;
}

void Services::Register(size_t key, IService& service, std::string_view name) {
  if (key >= byKey_.size()) byKey_.resize(key + 1);
  // Only a new key is appended. A replacement keeps the place and the name of the first
  // registration, and the loop below points that entry to the new service.
  if (!std::exchange(byKey_[key], &service)) order_.push_back({key, name});
  for (Registration& each : order_)
    if (each.key == key) each.service = &service;
}

Entry* Services::GetServiceNamed(const std::string& name) const {
  HOOK_AS("Services.GetService", &Services::GetServiceNamed, this, name);
  // The first match decides, even if its service is no Entry, in which case the result is null.
  for (const Registration& each : order_)
    if (WithoutI(each.name) == WithoutI(name)) return dynamic_cast<Entry*>(each.service.Get());
  return nullptr;
}

std::vector<IService*> Services::GetAllServices() const {
  HOOK(&Services::GetAllServices, this);
  std::vector<IService*> all;
  for (const Registration& each : order_)
    if (each.service) all.push_back(each.service.Get());
  return all;
}

void Services::Initialize() {
  HOOK(&Services::Initialize, this);
  // One list serves all three passes, so a service added during them gets none of these calls.
  // Each pass finishes before the next begins, so in DoAwake a service can count on the others
  // having had DoInit.
  const std::vector<IService*> all = GetAllServices();
  for (IService* service : all) service->DoInit(table);
  for (IService* service : all) service->DoAwake(*this);
  for (IService* service : all) service->DoStart();
}

void Services::TearDown() {
  HOOK(&Services::TearDown, this);
  // Services end in the order of their registration, not in reverse.
  for (IService* service : GetAllServices()) service->DoDestroy();
}

GameServices* GameServices::sharedInstance() {
  HOOK(&GameServices::sharedInstance);
  BattleWorld* world = BattleWorld::CurrentIfAny();
  // Null also while the services are still initialising, so code called from DoInit, DoAwake or
  // DoStart cannot use this way.
  return world && world->services.running_ ? &world->services : nullptr;
}

void GameServices::Initialize() {
  HOOK_OVER(&GameServices::Initialize, Services::Initialize, this);
  Services::Initialize();
  running_ = true;
}

void GameServices::TearDown() {
  HOOK_OVER(&GameServices::TearDown, Services::TearDown, this);
  Services::TearDown();
  // The flag falls last, so services can still reach each other through sharedInstance in
  // DoDestroy.
  running_ = false;
}

Services& CurrentServices() {
  // Unlike sharedInstance, this works before the services run, and throws if there is no battle.
  return BattleWorld::Current().services;
}

void ThrowNoService(std::string_view name) {
  throw std::logic_error(fmt::format("this battle has no {}", name));
}

}  // namespace game
