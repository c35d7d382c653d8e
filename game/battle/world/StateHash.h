// StateHash is a fingerprint of everything that clients must agree on. It has sections, so that a test can say where
// two battles differ.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/fixed/FPVector.h"

namespace game {

class StateHash {
 public:
  // Section begins a section, to which all further values belong. The name must outlive the hash.
  void Section(std::string_view name) { sections_.push_back({name, kEmpty}); }

  // Add takes integers, enumerations, truth values, fixed-point numbers and vectors. Floats are left out on purpose,
  // because machines may differ in them.
  template <class... T>
  void Add(const T&... values) {
    (AddOne(values), ...);
  }

  uint64_t Value() const;
  // FirstDifference returns the name of the first section that differs; empty if none does.
  std::string_view FirstDifference(const StateHash& other) const;

 private:
  static constexpr uint64_t kEmpty = 0x9E3779B97F4A7C15;

  struct Part {
    std::string_view name{};
    uint64_t value = kEmpty;
  };

  static constexpr uint64_t Mixed(uint64_t hash, uint64_t bits) {
    hash = (hash ^ bits) * 0xBF58476D1CE4E5B9;
    return (hash ^ hash >> 29) + kEmpty;
  }

  template <class T>
  requires std::is_integral_v<T> || std::is_enum_v<T>
  void AddOne(T value) { sections_.back().value = Mixed(sections_.back().value, uint64_t(value)); }
  void AddOne(engine::FP value) { AddOne(value.raw); }
  void AddOne(engine::FPVec2 value) { Add(value.x, value.y); }
  void AddOne(engine::FPVec3 value) { Add(value.x, value.y, value.z); }
  void AddOne(const engine::FPQuat& value) { Add(value.x, value.y, value.z, value.w); }

  std::vector<Part> sections_{Part()};
};

}  // namespace game
