// Dictionary is the map for everything whose order could be noticed. It walks its entries in slot order, which is the
// order of insertion until something is removed: the next entry to be added takes the slot of a removed one.
#pragma once

#include <bit>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <iterator>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// Values keep their address until they are removed. Removing during a walk is safe (copy the key first); an entry
// added during a walk is met only if its slot still lies ahead.
template <class K, class V>
class Dictionary {
  // Text keys are looked up by std::string_view, without making a string.
  using Key = std::conditional_t<std::is_same_v<K, std::string>, std::string_view, K>;

 public:
  using Entry = std::pair<const K, V>;

  Dictionary() = default;
  Dictionary(std::initializer_list<Entry> entries) {
    for (const Entry& entry : entries) Add(entry.first, entry.second);
  }
  // A copy has the same slots, gaps included, so the same changes keep a copy and its original in the same order.
  Dictionary(const Dictionary& other) : buckets_(other.buckets_), size_(other.size_) {
    for (uint32_t index = 0; index < other.end_; ++index) At(TakeSlot()).CopyFrom(other.At(index));
    free_ = other.free_;
  }
  Dictionary(Dictionary&& other) noexcept { Swap(other); }
  // There are two assignment operators instead of one that takes a value, because clang 14 never destroys the temporary
  // that `dictionary = {{1, 2}}` hands to the latter.
  Dictionary& operator=(const Dictionary& other) { return *this = Dictionary(other); }
  Dictionary& operator=(Dictionary&& other) noexcept {
    Dictionary taken(std::move(other));
    Swap(taken);
    return *this;
  }

  size_t Size() const { return size_; }
  bool Empty() const { return size_ == 0; }
  bool Contains(const Key& key) const { return Find(key) != nullptr; }

  const V* Find(const Key& key) const { return const_cast<Dictionary*>(this)->Find(key); }
  V* Find(const Key& key) {
    if (buckets_.empty()) return nullptr;
    const uint32_t hash = Hash(key);
    for (uint32_t index = Bucket(hash); index != kNone;) {
      Slot& slot = At(index);
      if (slot.hash == hash && slot.entry.first == key) return &slot.entry.second;
      index = slot.next;
    }
    return nullptr;
  }

  // Get returns a copy of the value, or the fallback if the key is absent.
  V Get(const Key& key, V fallback = V()) const {
    const V* value = Find(key);
    return value ? *value : fallback;
  }

  // An absent key is added with the value V().
  V& operator[](const Key& key) {
    V* value = Find(key);
    return value ? *value : Insert(key, V());
  }

  // Add returns false, and changes nothing, if the key is present.
  bool Add(const Key& key, V value) {
    if (Contains(key)) return false;
    Insert(key, std::move(value));
    return true;
  }

  // Set replaces the value of a present key, which keeps its slot.
  void Set(const Key& key, V value) {
    if (V* present = Find(key))
      *present = std::move(value);
    else
      Insert(key, std::move(value));
  }

  bool Remove(const Key& key) {
    if (buckets_.empty()) return false;
    const uint32_t hash = Hash(key);
    for (uint32_t* link = &Bucket(hash); *link != kNone; link = &At(*link).next) {
      Slot& slot = At(*link);
      if (slot.hash != hash || !(slot.entry.first == key)) continue;
      const uint32_t index = std::exchange(*link, slot.next);
      slot.used = false;
      --size_;
      slot.entry.~Entry();  // a destructor may use the dictionary, so the slot is not free yet
      slot.next = std::exchange(free_, index);
      return true;
    }
    return false;
  }

  // Clear also forgets the freed slots, so that new entries are walked in the order of their insertion.
  void Clear() {
    Dictionary old;
    Swap(old);
  }

  // Keys returns copies in walking order, for loops that change the dictionary.
  std::vector<K> Keys() const {
    std::vector<K> keys;
    for (const Entry& entry : *this) keys.push_back(entry.first);
    return keys;
  }
  std::vector<V> Values() const {
    std::vector<V> values;
    for (const Entry& entry : *this) values.push_back(entry.second);
    return values;
  }

  template <class Owner, class E>
  class Iterator {
   public:
    explicit Iterator(Owner* owner) : owner_(owner) { SkipUnused(); }
    E& operator*() const { return owner_->At(index_).entry; }
    E* operator->() const { return &**this; }
    Iterator& operator++() {
      ++index_;
      SkipUnused();
      return *this;
    }
    bool operator==(std::default_sentinel_t) const { return index_ >= owner_->end_; }

   private:
    void SkipUnused() {
      while (index_ < owner_->end_ && !owner_->At(index_).used) ++index_;
    }

    Owner* owner_;
    uint32_t index_ = 0;
  };

  auto begin() { return Iterator<Dictionary, Entry>(this); }
  auto begin() const { return Iterator<const Dictionary, const Entry>(this); }
  std::default_sentinel_t end() const { return {}; }

 private:
  static constexpr uint32_t kNone = ~0u;
  static constexpr uint32_t kFirstBlockBits = 2;  // 4 slots; each further block is twice the size of the last
  static constexpr uint32_t kFirstBlock = 1 << kFirstBlockBits;

  struct Slot {
    Slot() {}
    ~Slot() {
      if (used) entry.~Entry();
    }

    void CopyFrom(const Slot& other) {
      if (other.used) new (&entry) Entry(other.entry);
      next = other.next;
      hash = other.hash;
      used = other.used;
    }

    uint32_t next = kNone;  // in its bucket, or the next free slot
    uint32_t hash = 0;
    bool used = false;
    union {
      Entry entry;
    };
  };

  static uint32_t Hash(const Key& key) { return uint32_t((std::hash<Key>()(key) * 0x9E3779B97F4A7C15u) >> 32); }
  Slot& At(uint32_t index) const {
    // The highest bit of `place` is the size of its block; the other bits are the index inside the block.
    const uint32_t place = index + kFirstBlock;
    const uint32_t highestBit = 31 - __builtin_clz(place);
    return blocks_[highestBit - kFirstBlockBits][place ^ (1u << highestBit)];
  }
  uint32_t& Bucket(uint32_t hash) { return buckets_[hash & (buckets_.size() - 1)]; }

  V& Insert(const Key& key, V value) {
    if (size_ == buckets_.size()) Grow();
    const uint32_t index = TakeSlot();
    Slot& slot = At(index);
    new (&slot.entry) Entry(K(key), std::move(value));
    slot.used = true;
    slot.hash = Hash(key);
    slot.next = std::exchange(Bucket(slot.hash), index);
    ++size_;
    return slot.entry.second;
  }

  uint32_t TakeSlot() {
    if (free_ != kNone) return std::exchange(free_, At(free_).next);
    if (std::has_single_bit(end_ + kFirstBlock)) blocks_.emplace_back(new Slot[end_ + kFirstBlock]);
    return end_++;
  }

  void Grow() {
    buckets_.assign(buckets_.empty() ? 8 : buckets_.size() * 2, kNone);
    for (uint32_t index = 0; index < end_; ++index)
      if (Slot& slot = At(index); slot.used) slot.next = std::exchange(Bucket(slot.hash), index);
  }

  void Swap(Dictionary& other) noexcept {
    blocks_.swap(other.blocks_);
    buckets_.swap(other.buckets_);
    std::swap(end_, other.end_);
    std::swap(free_, other.free_);
    std::swap(size_, other.size_);
  }

  std::vector<std::unique_ptr<Slot[]>> blocks_;
  std::vector<uint32_t> buckets_;  // the first slot of each chain
  uint32_t end_ = 0;
  uint32_t free_ = kNone;
  uint32_t size_ = 0;
};

}  // namespace engine
