// The list of all object pools.
#include "game/framework/scripted/ObjectPool.h"

#include "game/Common.h"

namespace game {
namespace {

std::mutex listLock;
std::vector<PoolBase*> instanceList;

const bool kPoolBaseExposed = script::Expose<&PoolBase::AddInstance, &PoolBase::Cleanup>();

}  // namespace

void PoolBase::AddInstance(PoolBase& instance) {
  const std::lock_guard guard(listLock);
  instanceList.push_back(&instance);
}

// The list lock is held while Dispose takes each pool's own lock. Code that holds a pool's lock
// must therefore not call AddInstance or Cleanup, or two threads could deadlock.
void PoolBase::Cleanup() {
  const std::lock_guard guard(listLock);
  for (PoolBase* pool : instanceList) pool->Dispose();
  instanceList.clear();
}

}  // namespace game
