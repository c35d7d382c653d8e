// What travels on the bus: an id with up to two values, in objects that are reused from send to send. A message is
// valid only during its send, so receivers copy what they keep.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/PerWorld.h"
#include "engine/core/Type.h"
#include "engine/script/Signature.h"
#include "game/framework/MessageIds.h"

namespace game {

// PooledMessage keeps the idle messages of one class. The last one put back is used first.
template <class M>
struct PooledMessage {
  using Pool = std::vector<std::unique_ptr<M>>;

  static std::unique_ptr<M> Create() {
    Pool& pool = engine::PerWorld<Pool>();
    if (pool.empty()) return std::make_unique<M>();
    std::unique_ptr<M> message = std::move(pool.back());
    pool.pop_back();
    return message;
  }

  // Cache keeps at most `max` idle messages.
  static void Cache(std::unique_ptr<M> message, size_t max) {
    Pool& pool = engine::PerWorld<Pool>();
    while (pool.size() > max) pool.pop_back();
    if (!message || pool.size() == max) return;
    message->Reset();
    pool.push_back(std::move(message));
  }
};

struct MsgBase;
template <class T>
struct MsgParam;
template <class T, class U>
struct MsgParamDouble;

// MsgKind describes a message class with values, for code that does not know the class at compile time: the scripts.
struct MsgKind {
  using Values = std::array<void*, 2>;

  std::array<engine::TypeGetter, 2> types{};  // the second is null if there is one value
  Values (*valuesOf)(MsgBase& message) = nullptr;
  void (*borrow)(engine::FunctionRef<void(MsgBase&)> use) = nullptr;  // lends a pooled message for the call
};

struct MsgBase : PooledMessage<MsgBase> {
  MsgId msgId = 0;
  const MsgKind* kind = nullptr;  // null: no values
  FIELDS(MsgBase, msgId)

  MsgBase& SetValue(MsgId id) {
    msgId = id;
    return *this;
  }
  void Reset() { msgId = 0; }

  // Lend is for scripts. The index is 0 for Data and 1 for Param.
  engine::script::Loan Lend(size_t index);

  // Get<T> returns the value if the message has exactly one, of exactly this type: an int is no bool and no
  // enumeration.
  template <class T>
  T* Get() {
    return kind == MsgParam<T>::Kind() ? &static_cast<MsgParam<T>*>(this)->Data : nullptr;
  }

  // Get<T, U> returns the message if it has exactly these two values.
  template <class T, class U>
  MsgParamDouble<T, U>* Get() {
    return kind == MsgParamDouble<T, U>::Kind() ? static_cast<MsgParamDouble<T, U>*>(this) : nullptr;
  }
};

// AllMsgKinds lists every class with values that the program sends or reads. It is complete before main starts.
std::vector<const MsgKind*>& AllMsgKinds();

// MsgWithValues is what the message classes with values share.
template <class M, class... T>
struct MsgWithValues : MsgBase, PooledMessage<M> {
  static_assert(((!std::is_arithmetic_v<T> || std::is_same_v<T, bool> || std::is_same_v<T, int> ||
                  std::is_same_v<T, float>)&&...),
                "plain numbers travel as bool, int or float");
  static constexpr size_t kMostIdle = 3;
  using PooledMessage<M>::Create;
  using PooledMessage<M>::Cache;

  MsgWithValues() { kind = Kind(); }

  static const MsgKind* Kind() {
    static_cast<void>(kListed);
    return &kKind;
  }

 private:
  static MsgKind::Values ValuesOf(MsgBase& message) { return static_cast<M&>(message).Values(); }

  static void Borrow(engine::FunctionRef<void(MsgBase&)> use) {
    std::unique_ptr<M> message = Create();
    use(*message);
    Cache(std::move(message), kMostIdle);
  }

  static constexpr MsgKind kKind{{engine::TypeOf<T>...}, ValuesOf, Borrow};
  static inline const bool kListed = (AllMsgKinds().push_back(&kKind), true);
};

template <class T>
struct MsgParam : MsgWithValues<MsgParam<T>, T> {
  T Data{};

  template <class V>
  MsgParam& SetValue(MsgId id, const V& data) {
    this->msgId = id;
    Data = data;
    return *this;
  }
  MsgKind::Values Values() { return {&Data, nullptr}; }
};

template <class T, class U>
struct MsgParamDouble : MsgWithValues<MsgParamDouble<T, U>, T, U> {
  T Data{};
  U Param{};

  template <class V, class W>
  MsgParamDouble& SetValue(MsgId id, const V& data, const W& param) {
    this->msgId = id;
    Data = data;
    Param = param;
    return *this;
  }
  MsgKind::Values Values() { return {&Data, &Param}; }
};

// UsualMessage is the envelope that receivers are given. It is the only kind, so its fields are plain.
struct UsualMessage : PooledMessage<UsualMessage> {
  MsgId ID = 0;
  MsgBase* Body = nullptr;
  std::string Type{};
  FIELDS(UsualMessage, ID, Type)

  UsualMessage& SetValue(MsgId id, MsgBase* body, std::string_view type) {
    ID = id;
    Body = body;
    type.empty() ? Type.clear() : void(Type = type);
    return *this;
  }
  void Reset() { SetValue(0, nullptr, {}); }
  std::string ToString() const;
};
using IMessage = UsualMessage;

// The limit for messages without values, and for envelopes.
inline constexpr size_t kMostIdleMessages = 36;

}  // namespace game
