// Small classes with hooks of every shape, for the tests of the script bridge.
#pragma once

#include <boost/json/value.hpp>

#include "engine/script/Hook.h"
#include "engine/script/Machine.h"
#include "tests/support/engine/WorldTest.h"

namespace engine::samples {

// Gold is 5, so the values have a gap: 3 and 4 are no qualities, and the number of Gold is not its
// place in the list.
enum class Quality { None, White, Gold = 5 };
ENUM(Quality, None, White, Gold)

struct Stack {
  int kind = 0;
  int count = 0;
  std::string note{};
  FIELDS(Stack, kind, count, note)
};

class Named {
 public:
  virtual ~Named() = default;
  virtual std::string Title() const = 0;
};

class Panel : public Component {
 public:
  std::string trace;
  std::vector<Stack> stacks;
  Dictionary<std::string, Stack> shelves;
  std::optional<Stack> offer;
  Ref<Panel> next;
  FIELDS(Panel, trace, stacks, shelves, offer, next)

  virtual int Show(int page);
  Routine Blink(int times);

 private:
  Routine Blinking(int times);
};

// Named comes first among the bases, so the component does not begin where the object does.
class Shop : public Named, public Panel {
 public:
  int gold = 7;
  // Names only what Shop adds; the fields of Panel stand in Panel's own list.
  FIELDS(Shop, gold)

  int Show(int page) override;
  std::string Title() const override;
};

class IGuest {
 public:
  virtual ~IGuest() = default;
  virtual void Greet(int times) = 0;
};

// Scripts see the lamp's Bulb as a part of the lamp.
struct Bulb : Hookable {
  int watts = 40;
  FIELDS(Bulb, watts)

  int Burn(int hours);
};

struct Lantern : Hookable {
  std::string colour = "white";
  // Held by value, so the bulb lives exactly as long as its lantern; the list below does not name
  // it.
  Bulb bulb{};
  FIELDS(Lantern, colour)
};

// Letter has content that scripts cannot see.
class Letter {
 public:
  // The default text makes this a default constructor too, which Parcel needs for its letter.
  explicit Letter(std::string text = {}) : text_(std::move(text)) {}
  const std::string& Text() const { return text_; }
  FIELDS(Letter)

 private:
  std::string text_;
};

struct Parcel {
  int weight = 0;
  Letter letter{};
  script::Value stamp{};
  FIELDS(Parcel, weight, letter, stamp)
};

class Bag : public Hookable {
 public:
  static constexpr int kRoom = 12;

  int total = 0;
  Signal<int> changed;
  std::shared_ptr<Stack> favourite;
  std::function<int(int)> rule;
  std::vector<Action<int>> bells;
  std::vector<Ref<IGuest>> guests;
  Lantern lantern;
  // Lists two members only; the signal, the functions, the guests, the lantern and the private
  // members are left out.
  FIELDS(Bag, total, favourite)

  static Bag& Instance() {
    // Instance is static, so there is no object to pass here, unlike in Cell::Get.
    HOOK_INLINE(&Bag::Instance);
    return PerWorld<Bag>();
  }

  int Add(int count, const std::string& why);
  // In C++ a float picks this overload and an int the next; a double such as 2.0 fits both equally
  // and does not compile.
  int Take(float weight);
  int Take(int count);
  static int Sum(int a, int b);
  static int Sum(int a, int b, int c);
  static Routine Count(int times);
  bool Split(int count, int& left, std::string& right);
  const std::string& Label() const;
  void SetLabel(std::string_view label);
  Stack Like(const Stack& sample, Quality quality);
  void Grow(Stack& stack);
  std::vector<Stack> Doubled(std::vector<Stack> stacks);
  Dictionary<std::string, int> Counted(const Dictionary<std::string, int>& counts);
  // noexcept is part of the function's type, so a template that matches pointers to methods must
  // allow for it.
  std::optional<int> Half(std::optional<int> count) noexcept;
  std::shared_ptr<Stack> Keep(std::shared_ptr<Stack> stack);
  Stack* Peek();
  std::optional<Parcel> Collect();
  Ref<Named> Owner(Panel* panel);
  std::string TitleOf(const Named& named, const char* prefix);
  void Listen(Action<int> listener, bool on);
  int Apply(const std::function<int(int)>& function, int count);
  int ApplyAll(const std::vector<std::function<int(int)>>& functions, int count);
  void Invite(Ref<IGuest> guest, bool in);
  boost::json::value Echo(const boost::json::object& message);
  int CountAll(const std::string& name, const script::Values& values);
  // A unique_ptr can only be moved, a span owns nothing, and vector<bool> hands out proxies
  // instead of references to bool.
  std::unique_ptr<Stack> Odd(std::unique_ptr<Stack> stack, void* raw, std::span<const int> view,
                             std::pair<int, std::string> pair, void (*function)(), std::vector<bool> flags);
  void Fail();

 private:
  int Secret() const;

  std::string label_ = "bag";
  Stack spare_{1, 2};
};

// The seed of Dice is no field.
struct Dice {
  // The constructor overrides this 0: seed 0 gives 1 and seed 8 gives 8 % 6 + 1 = 3. Seeds from
  // zero up give 1 to 6.
  int next = 0;
  FIELDS(Dice, next)

  explicit Dice(int seed = 0) : next(seed % 6 + 1) {}
};

// Chest is neither Hookable nor described.
struct Chest {
  // This leaves Chest without a default constructor, so none can be made without an amount.
  explicit Chest(int gold);
  int Gold() const;

  int gold = 1;
};

template <class T>
struct Cell {
  T Get() {
    // Inside the template, Cell means the current instantiation, so Cell<int> and Cell<float> each
    // name their own Get.
    HOOK_INLINE(&Cell::Get, this);
    return T(1);
  }
};

int Refund(int gold);

class ScriptTest : public WorldTest {
 protected:
  // Run returns all results as text, with spaces between them; or "!" and the error.
  std::string Run(const std::string& text);
  Shop& AddShop();

  Panel& runner = Object::Create("Runner").Add<Panel>();
  // Takes the address of runner, so it must be declared after it. Being optional, the machine can
  // be ended or replaced while runner and bag live on.
  std::optional<script::Machine> lua{&runner};
  Bag& bag = Bag::Instance();
};

}  // namespace engine::samples
