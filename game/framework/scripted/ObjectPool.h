// ObjectPool keeps idle plain objects of one class. Any thread may use it. The pools hold only blank objects, so they
// last as long as the process.
#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <vector>

namespace game {

// PoolClear is an object that is reset when it goes back into a pool.
class PoolClear {
 public:
  virtual ~PoolClear() = default;
  virtual void Clear() = 0;
};

class PoolBase {
 public:
  virtual void Dispose() = 0;

  static void AddInstance(PoolBase& instance);
  // Cleanup empties all listed pools and removes them from the list. They go on working.
  static void Cleanup();

 protected:
  ~PoolBase() = default;
};

// ObjectPool hands out first the object that was put back first.
template <class T>
class ObjectPool final : public PoolBase {
 public:
  static ObjectPool& Instance() {
    static ObjectPool instance;
    return instance;
  }

  std::shared_ptr<T> Create() {
    const std::lock_guard guard(lock_);
    if (first_ == end_) return std::make_shared<T>();
    return std::move(ring_[first_++]);
  }

  // Cache keeps the object if fewer than `count` are waiting.
  void Cache(std::shared_ptr<T> data, uint8_t count) {
    const std::lock_guard guard(lock_);
    if (!data || uint8_t(end_ - first_) >= count) return;
    if constexpr (std::is_base_of_v<PoolClear, T>) data->Clear();
    ring_[end_++] = std::move(data);
  }

  void Dispose() override {
    const std::lock_guard guard(lock_);
    while (first_ != end_) ring_[first_++].reset();
  }

 private:
  ObjectPool() { AddInstance(*this); }

  std::mutex lock_;
  std::shared_ptr<T> ring_[256];  // 256 places, so that the two 8-bit indexes wrap round by themselves
  uint8_t first_ = 0;
  uint8_t end_ = 0;
};

}  // namespace game
