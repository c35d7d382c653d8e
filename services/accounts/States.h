// States holds what the features keep in an account: one record with FIELDS each, stored under the name of its type. A
// record that no feature asks for stays as it was read.
#pragma once

#include <any>
#include <map>
#include <string>

#include "engine/core/Json.h"

namespace services {

// WriteBriefly leaves out all fields that have their default, which is most of a motel, because every change writes the
// whole account. Reading fills them in again, so the default of a field that is stored must never change.
boost::json::value WriteBriefly(const engine::Type& type, const void* value);
// IsSame says whether WriteBriefly would write the same for both, without writing: that is asked after every request.
bool IsSame(const engine::Type& type, const void* a, const void* b);

class States {
 public:
  States() = default;
  explicit States(boost::json::object stored);

  // Of makes the state if there is none yet. It throws if the stored record does not fit the type.
  template <class State>
  State& Of() {
    return Opened<State>(kept_[State::kName]);
  }

  template <class State>
  const State& Of() const {
    static const State kNone{};
    const auto found = kept_.find(State::kName);
    return found == kept_.end() ? kNone : Opened<State>(found->second);
  }

  bool Has(const std::string& name) const { return kept_.contains(name); }
  void Drop(const std::string& name) { kept_.erase(name); }
  boost::json::object Write() const;
  bool operator==(const States& other) const;

 private:
  struct Kept {
    boost::json::value stored{};  // until Of first asks for it
    std::any record{};
    const engine::Type* type = nullptr;  // the type of `record`
    const void* (*open)(const std::any&) = nullptr;

    boost::json::value Write() const { return type ? WriteBriefly(*type, open(record)) : stored; }
    bool operator==(const Kept& other) const;
  };

  template <class State>
  static State& Opened(Kept& kept) {
    if (!kept.type) {
      kept.record = kept.stored.is_null() ? State{} : engine::FromJson<State>(kept.stored);
      kept.open = [](const std::any& record) -> const void* { return std::any_cast<State>(&record); };
      kept.type = &engine::TypeOf<State>();
      kept.stored = nullptr;
    }
    return std::any_cast<State&>(kept.record);
  }

  mutable std::map<std::string, Kept> kept_;
};

}  // namespace services
