/*
 * Supplies the compiled classes that the script tests call, hold and replace, along with the test
 * helpers Run and AddShop. The sample methods open with a hook that names the method and passes
 * its arguments on; with a replacement in place, that runs instead of the lines below. The bodies
 * are tiny, so that the tests can work out their results by hand. Run feeds text to the machine
 * and turns results or errors into one string.
 */
#include "tests/engine/script/Samples.h"

#include "engine/script/Conversion.h"

namespace engine::samples {

// Lets a script function stand in for IGuest by sending Greet on to it.
struct ScriptedGuest : Entry, IGuest {
  explicit ScriptedGuest(const script::Callable& scripted) : function(scripted) {}
  void Greet(int times) override { function({times}); }
  script::Callable function;
};

// Registration happens while this constant is initialised, so it is done before main starts the
// tests.
const bool kSamplesExposed = script::Expose<&Bag::kRoom>() && script::ExposeNew<Dice, int>() &&
                             script::ListImplementation<ScriptedGuest, IGuest>() &&
                             script::ListOtherHalf(TypeOf<Lantern>, TypeOf<Bulb>, [](void* lantern) -> void* {
                               // The bulb is a member of the lantern and not a base, so a cast
                               // cannot reach it. This function turns the address of one into that
                               // of the other.
                               return &static_cast<Lantern*>(lantern)->bulb;
                             });

int Bulb::Burn(int hours) {
  // The hook is listed under Lantern, although the method belongs to Bulb.
  HOOK_AS("Lantern.Burn", &Bulb::Burn, this, hours);
  return watts * hours;
}

int Panel::Show(int page) {
  HOOK(&Panel::Show, this, page);
  trace += "panel";
  return page;
}

Routine Panel::Blink(int times) {
  HOOK(&Panel::Blink, this, times);
  // The hook in Blink covers the making of the routine, while Blinking has its own, so scripts can
  // replace either of them.
  return Blinking(times);
}

Routine Panel::Blinking(int times) {
  HOOK_ROUTINE(&Panel::Blinking, this, times);
  // In a coroutine this throws when the routine runs, so the error reaches whoever waits for it.
  if (times < 0) throw std::runtime_error("cannot blink backwards");
  for (; times > 0; --times) {
    trace += "*";
    AWAIT(Seconds(1));
  }
}

int Shop::Show(int page) {
  // Also names the overridden method, which base() in a replacement calls.
  HOOK_OVER(&Shop::Show, Panel::Show, this, page);
  trace += "shop";
  return page * 2;
}

std::string Shop::Title() const {
  HOOK(&Shop::Title, this);
  return "Shop " + std::to_string(gold);
}

int Bag::Add(int count, const std::string& why) {
  HOOK(&Bag::Add, this, count, why);
  total += count;
  return int(why.size());
}

int Bag::Take(float weight) {
  // The plain name Take is ambiguous, so the signature has to pick the overload.
  HOOK(script::overload<int(float)>(&Bag::Take), this, weight);
  return int(weight * 100);
}

int Bag::Take(int count) {
  HOOK(script::overload<int(int)>(&Bag::Take), this, count);
  return count;
}

int Bag::Sum(int a, int b) {
  // A static method has no object, so the arguments follow the name directly.
  HOOK(script::overload<int(int, int)>(&Bag::Sum), a, b);
  return a + b;
}

int Bag::Sum(int a, int b, int c) {
  HOOK(script::overload<int(int, int, int)>(&Bag::Sum), a, b, c);
  return a + b + c;
}

Routine Bag::Count(int times) {
  HOOK_ROUTINE(&Bag::Count, times);
  for (; times > 0; --times) {
    ++Instance().total;
    AWAIT(Seconds(1));
  }
}

bool Bag::Split(int count, int& left, std::string& right) {
  HOOK(&Bag::Split, this, count, left, right);
  left = count / 2;
  // The larger half goes to the right: 7 gives 3 on the left and appends "4". Text that is already
  // in right stays in front.
  right += std::to_string(count - left);
  return true;
}

const std::string& Bag::Label() const {
  HOOK(script::overload<const std::string&() const>(&Bag::Label), this);
  return label_;
}

void Bag::SetLabel(std::string_view label) {
  HOOK(&Bag::SetLabel, this, label);
  label_ = label;
}

Stack Bag::Like(const Stack& sample, Quality quality) {
  HOOK(&Bag::Like, this, sample, quality);
  return {sample.kind, int(quality), "like"};
}

void Bag::Grow(Stack& stack) {
  HOOK(&Bag::Grow, this, stack);
  ++stack.count;
}

std::vector<Stack> Bag::Doubled(std::vector<Stack> stacks) {
  HOOK(&Bag::Doubled, this, stacks);
  for (Stack& stack : stacks) stack.count *= 2;
  return stacks;
}

Dictionary<std::string, int> Bag::Counted(const Dictionary<std::string, int>& counts) {
  HOOK(&Bag::Counted, this, counts);
  Dictionary<std::string, int> places;
  // Size is read before the entry is added, so the first gets 0 * 100 and the second 1 * 100,
  // which makes the order of arrival visible.
  for (const auto& [name, count] : counts) places.Set(name, int(places.Size()) * 100 + count);
  return places;
}

std::optional<int> Bag::Half(std::optional<int> count) noexcept {
  HOOK(&Bag::Half, this, count);
  return count ? std::optional(*count / 2) : std::nullopt;
}

std::shared_ptr<Stack> Bag::Keep(std::shared_ptr<Stack> stack) {
  HOOK(&Bag::Keep, this, stack);
  // Returns the previous favourite, which is null on the first call.
  return std::exchange(favourite, stack);
}

Stack* Bag::Peek() {
  HOOK(&Bag::Peek, this);
  // The bag still owns this stack, so a script may not keep the pointer.
  return &spare_;
}

std::optional<Parcel> Bag::Collect() {
  HOOK(&Bag::Collect, this);
  return Parcel{3, Letter("Dear Ada"), "a swan"};
}

Ref<Named> Bag::Owner(Panel* panel) {
  HOOK(&Bag::Owner, this, panel);
  // Casts across to another base of the same object; a null panel or one that is not Named gives
  // an empty reference.
  return dynamic_cast<Named*>(panel);
}

std::string Bag::TitleOf(const Named& named, const char* prefix) {
  HOOK(&Bag::TitleOf, this, named, prefix);
  return prefix + named.Title();
}

void Bag::Listen(Action<int> listener, bool on) {
  HOOK(&Bag::Listen, this, listener, on);
  on ? changed.Add(listener) : changed.Remove(listener);
}

int Bag::Apply(const std::function<int(int)>& function, int count) {
  HOOK(&Bag::Apply, this, function, count);
  return function(count);
}

int Bag::ApplyAll(const std::vector<std::function<int(int)>>& functions, int count) {
  HOOK(&Bag::ApplyAll, this, functions, count);
  // Each function gets the result of the one before: doubling 3 twice gives 12.
  for (const auto& function : functions) count = function(count);
  return count;
}

void Bag::Invite(Ref<IGuest> guest, bool in) {
  HOOK(&Bag::Invite, this, guest, in);
  in ? guests.push_back(guest) : void(std::erase(guests, guest));
}

boost::json::value Bag::Echo(const boost::json::object& message) {
  HOOK(&Bag::Echo, this, message);
  return message;
}

int Bag::CountAll(const std::string& name, const script::Values& values) {
  HOOK(&Bag::CountAll, this, name, values);
  return int(values.size());
}

std::unique_ptr<Stack> Bag::Odd(std::unique_ptr<Stack> stack, void* raw, std::span<const int> view,
                                std::pair<int, std::string> pair, void (*function)(), std::vector<bool> flags) {
  HOOK(&Bag::Odd, this, stack, raw, view, pair, function, flags);
  return stack;
}

void Bag::Fail() {
  HOOK(&Bag::Fail, this);
  throw std::runtime_error("compiled error");
}

int Bag::Secret() const {
  HOOK(&Bag::Secret, this);
  return 42;
}

Chest::Chest(int gold) {
  // Comes before the assignment, so a replaced constructor leaves gold at its initial value.
  HOOK_NEW(gold);
  this->gold = gold;
}

int Chest::Gold() const {
  HOOK(&Chest::Gold, this);
  return gold;
}

LIVE_FIELDS(Bag, changed, rule, bells, lantern);

int Refund(int gold) {
  HOOK_AS("Shop.Refund", &Refund, gold);
  return gold / 2;
}

// Runs the text as a chunk named "chunk" and returns its results joined by spaces, or "!" and the
// message if it fails. Without results the string is empty.
std::string ScriptTest::Run(const std::string& text) {
  // The "@" makes Lua use the name as it stands in error positions. table.pack keeps the number of
  // results in n, so nils at the end are not lost, and tostring is needed because table.concat
  // refuses nil and booleans.
  constexpr const char* kJoined = R"(
    local results = table.pack(assert(load(..., "@chunk"))())
    for i = 1, results.n do results[i] = tostring(results[i]) end
    return table.concat(results, " "))";
  try {
    // Sets the global anew on each run, so a chunk that overwrote bag does not spoil the next.
    lua->Evaluate("bag = Bag.Instance()");
    return lua->Evaluate(kJoined, {text}).As<std::string>();
  } catch (const script::ScriptError& error) {
    return std::string("!") + error.what();
  }
}

Shop& ScriptTest::AddShop() {
  Shop& shop = Object::Create("Shop").Add<Shop>();
  // Passed on as a Panel*, so the scripts depend on the machine finding the real type behind it.
  lua->SetGlobal("shop", static_cast<Panel*>(&shop));
  return shop;
}

}  // namespace engine::samples
