// An ObjectPool keeps copies of one template that are used again and again: list rows, markers, effects. They keep
// their state between uses; a component resets what must not survive in an OnReuse method.
#pragma once

#include <deque>
#include <vector>

#include "engine/scene/Object.h"

namespace engine {

enum class PoolOrder { FirstFree, LatestFree };

class ObjectPool {
 public:
  struct Taken {
    Object& object;
    bool isNew;  // so that a row binds its listeners once
  };

  ObjectPool() = default;
  explicit ObjectPool(Ref<Object> source, PoolOrder order = PoolOrder::FirstFree) : source_(source), order_(order) {}

  // Take shows a copy and makes it the parent's last child.
  Taken Take(Object* parent);
  // GiveBack leaves the copy visible. It returns false if the object is free already or is no copy of this pool.
  bool GiveBack(Object* object);
  // GiveBackAll takes back all copies and hides them.
  void GiveBackAll();
  // Clear destroys all copies, taken or free.
  void Clear();

  int CountInUse() const;

 private:
  Object* TakeFree();

  Ref<Object> source_;
  PoolOrder order_ = PoolOrder::FirstFree;
  std::vector<Ref<Object>> used_;
  std::deque<Ref<Object>> free_;
};

// Pool gives copies by one of their components, which is added if the template has none.
template <class T>
class Pool : public ObjectPool {
 public:
  struct Taken {
    T& item;
    bool isNew;
  };

  using ObjectPool::ObjectPool;

  Taken Take(Object* parent) {
    const ObjectPool::Taken taken = ObjectPool::Take(parent);
    T& item = taken.object.GetOrAdd<T>();
    if constexpr (requires { item.OnReuse(); }) {
      if (!taken.isNew) item.OnReuse();
    }
    return {item, taken.isNew};
  }

  bool GiveBack(T* item) { return item && ObjectPool::GiveBack(&item->Owner()); }
};

}  // namespace engine
