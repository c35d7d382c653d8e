/*
 * Keeps one player's command as bits, stick hundredths and use fields, and turns it to and from
 * its wire bytes. GetKeyBytes and SetKeyFromBytes walk the same fields in the same order and ask
 * the same HasUse questions, so a change to one needs the same change to the other. Sticks pass
 * through StoreStick when they are set and through ClampStick when they arrive as bytes. The
 * actor, the purchase and `Extra` stay out of the bytes, and decoding leaves them as they were.
 */
#include "game/battle/lockstep/InputCmd.h"

#include "engine/core/Format.h"

namespace game {
namespace {

// Bits 0 to 3 are Up, Down, Left and Right, so these must stay the first four keys of CmdKey.
constexpr int kDirectionKeys = 0b1111;
// Four bytes of index, four of keys and one for each of the six stick axes.
constexpr size_t kBareCommandBytes = 14;
constexpr int kLongestStick = 102;  // rounding down makes a stick of length 100 up to 101.5 long

FPVec3 StickOf(int8_t x, int8_t y, int8_t z) {
  return FPVec3{x, y, z} / InputCmd::FLOAT_INT_PARAM;
}

// After normalizing, each axis lies between -100 and 100, which fits an int8_t. (3, 0, 3) becomes
// 0.707 on both axes and is stored as 70 and 70.
void StoreStick(FPVec3 direction, int8_t& x, int8_t& y, int8_t& z) {
  const FPVec3 hundredths = direction.Normalized() * InputCmd::FLOAT_INT_PARAM;
  x = int8_t(hundredths.x.ToInt());
  y = int8_t(hundredths.y.ToInt());
  z = int8_t(hundredths.z.ToInt());
}

// A stick within the limit keeps its exact bytes, so partial tilts survive. (100, 20) has the
// square 10400, under 10404, and stays; (127, 127) has 32258 and becomes (70, 70).
void ClampStick(int8_t& x, int8_t& y, int8_t& z) {
  y = 0;
  if (x * x + z * z > kLongestStick * kLongestStick) StoreStick({x, 0, z}, x, y, z);
}

template <class T>
void PutLittleEndian(std::vector<uint8_t>& bytes, T value) {
  // Widening to 32 bits limits T to four bytes. A count of 300 goes out as 44, then 1.
  for (size_t i = 0; i < sizeof(T); ++i) bytes.push_back(uint8_t(uint32_t(value) >> 8 * i));
}

template <class T>
bool TakeLittleEndian(std::span<const uint8_t>& bytes, T& value) {
  // Too few bytes leave both the span and the value untouched.
  if (bytes.size() < sizeof(T)) return false;
  uint32_t bits = 0;
  for (size_t i = 0; i < sizeof(T); ++i) bits |= uint32_t(bytes[i]) << 8 * i;
  value = T(bits);
  bytes = bytes.subspan(sizeof(T));
  return true;
}

std::string FixedText(FPVec3 v) {
  return Format("({0}, {1}, {2})", v.x.ToFloat(), v.y.ToFloat(), v.z.ToFloat());
}

}  // namespace

bool ExtraCmd::Equals_Behavior(const ExtraCmd& other) const {
  HOOK(&ExtraCmd::Equals_Behavior, this, other);
  return state == other.state;
}

bool ExtraCmd::Equals_Motion(const ExtraCmd& other) const {
  HOOK(&ExtraCmd::Equals_Motion, this, other);
  return position == other.position && rotation == other.rotation;
}

std::string ExtraCmd::ToString() const {
  HOOK(&ExtraCmd::ToString, this);
  return Format("State:{0},Position:{1},Rotation:{2}", state, FixedText(position), FixedText(rotation));
}

// The mask keeps the shift between 0 and 31, because a shift by 32 or more is undefined for an
// int. Position 33 therefore reads bit 1.
int InputCmd::GetBit(int value, int position) {
  HOOK(&InputCmd::GetBit, value, position);
  return value >> (position & 31) & 1;
}

void InputCmd::SetBit(int& value, int position, int flag) {
  HOOK(&InputCmd::SetBit, value, position, flag);
  if (flag == 1) value |= 1 << (position & 31);
  if (flag == 0) value &= ~(1 << (position & 31));
}

// The key bit has to be set along with the fields, because GetKeyBytes leaves the whole use out
// without it. The count is narrowed to 16 bits, so it must fit an int16_t.
void InputCmd::Use(InputCmdUseType type, int id, int count) {
  HOOK(&InputCmd::Use, this, type, id, count);
  Set(CmdKey::UseThings);
  useType = type;
  useID = id;
  useNum = int16_t(count);
}

// The type is reset along with the bit, because HasUseID and IsEmpty look at the type and not at
// the bit.
void InputCmd::ClearUse() {
  Set(CmdKey::UseThings, false);
  useType = InputCmdUseType::None;
  useID = 0;
}

bool InputCmd::HasUseType() const {
  HOOK(&InputCmd::HasUseType, this);
  return Has(CmdKey::UseThings);
}

// This does not look at the UseThings bit, so the byte functions ask HasUseType first.
bool InputCmd::HasUseID() const {
  HOOK(&InputCmd::HasUseID, this);
  return useType != InputCmdUseType::None;
}

// The answer rests on the order of InputCmdUseType: moving a type across UseOil changes the length
// of its commands on the wire. It is also true for None, so HasUseID must be asked before.
bool InputCmd::HasUseNum() const {
  HOOK(&InputCmd::HasUseNum, this);
  return useType < InputCmdUseType::UseOil;
}

bool InputCmd::HasBuy() const {
  HOOK(&InputCmd::HasBuy, this);
  return castId != 0;
}

// A castId of 0 is what HasBuy takes for no purchase; shopId keeps its value.
void InputCmd::InitBuyInput() {
  HOOK(&InputCmd::InitBuyInput, this);
  castId = castNum = 0;
}

FPVec3 InputCmd::JoyStickLeft() const {
  HOOK(&InputCmd::JoyStickLeft, this);
  return StickOf(js_lx, js_ly, js_lz);
}

FPVec3 InputCmd::JoyStickRight() const {
  HOOK(&InputCmd::JoyStickRight, this);
  return StickOf(js_rx, js_ry, js_rz);
}

void InputCmd::SetJoyStickLeft(FPVec3 direction) {
  HOOK(&InputCmd::SetJoyStickLeft, this, direction);
  StoreStick(direction, js_lx, js_ly, js_lz);
}

void InputCmd::SetJoyStickRight(FPVec3 direction) {
  HOOK(&InputCmd::SetJoyStickRight, this, direction);
  StoreStick(direction, js_rx, js_ry, js_rz);
}

bool InputCmd::HasJoyStickLeftInput() const {
  HOOK(&InputCmd::HasJoyStickLeftInput, this);
  return js_lx || js_ly || js_lz;
}

bool InputCmd::HasJoyStickRightInput() const {
  HOOK(&InputCmd::HasJoyStickRightInput, this);
  return js_rx || js_ry || js_rz;
}

void InputCmd::ClearJoyStickLeft() {
  HOOK(&InputCmd::ClearJoyStickLeft, this);
  js_lx = js_ly = js_lz = 0;
}

void InputCmd::ClearJoyStickRight() {
  HOOK(&InputCmd::ClearJoyStickRight, this);
  js_rx = js_ry = js_rz = 0;
}

bool InputCmd::HasKeyBoardInput() const {
  HOOK(&InputCmd::HasKeyBoardInput, this);
  return Has(CmdKey::Right) != Has(CmdKey::Left) || Has(CmdKey::Up) != Has(CmdKey::Down);
}

void InputCmd::ClearKeyBoardInput() {
  HOOK(&InputCmd::ClearKeyBoardInput, this);
  keyBits &= ~kDirectionKeys;
}

// Right and Up together give (1, 0, 1), which is normalized so that a diagonal is no longer than a
// straight step. The check before it also keeps a zero vector from being normalized, since
// opposite keys cancel out.
FPVec3 InputCmd::Direction() const {
  if (!HasKeyBoardInput()) return JoyStickLeft();
  return FPVec3{Has(CmdKey::Right) - Has(CmdKey::Left), 0, Has(CmdKey::Up) - Has(CmdKey::Down)}.Normalized();
}

void InputCmd::ClearDirection() {
  ClearKeyBoardInput();
  ClearJoyStickLeft();
}

void InputCmd::ClampSticks() {
  ClampStick(js_lx, js_ly, js_lz);
  ClampStick(js_rx, js_ry, js_rz);
}

// Each optional part is announced by what precedes it: the key bit announces the type, and the
// type announces the id and the count. Food takes 14 + 1 + 4 + 2 = 21 bytes, UseOil 19, and None
// with the bit set 15.
std::vector<uint8_t> InputCmd::GetKeyBytes() const {
  HOOK(&InputCmd::GetKeyBytes, this);
  std::vector<uint8_t> bytes;
  PutLittleEndian(bytes, inputIndex);
  PutLittleEndian(bytes, keyBits);
  for (int8_t axis : {js_lx, js_ly, js_lz, js_rx, js_ry, js_rz}) PutLittleEndian(bytes, axis);
  if (!HasUseType()) return bytes;
  PutLittleEndian(bytes, useType);
  if (!HasUseID()) return bytes;
  PutLittleEndian(bytes, useID);
  if (HasUseNum()) PutLittleEndian(bytes, useNum);
  return bytes;
}

bool InputCmd::SetKeyFromBytes(const std::vector<uint8_t>& bytes) {
  HOOK(&InputCmd::SetKeyFromBytes, this, bytes);
  if (bytes.size() < kBareCommandBytes) return false;
  std::span<const uint8_t> rest = bytes;
  // Reading into a copy lets a refusal halfway leave this command as it was.
  InputCmd read = *this;
  // The length check above covers these fixed fields, so their results need no test.
  TakeLittleEndian(rest, read.inputIndex);
  TakeLittleEndian(rest, read.keyBits);
  for (int8_t* axis : {&read.js_lx, &read.js_ly, &read.js_lz, &read.js_rx, &read.js_ry, &read.js_rz})
    TakeLittleEndian(rest, *axis);
  if (read.HasUseType()) {
    // The type must be read before HasUseID and HasUseNum are asked, because both judge by it.
    if (!TakeLittleEndian(rest, read.useType)) return false;
    if (read.HasUseID() && !TakeLittleEndian(rest, read.useID)) return false;
    if (read.HasUseID() && read.HasUseNum() && !TakeLittleEndian(rest, read.useNum)) return false;
  }
  read.ClampSticks();
  *this = read;
  return true;
}

// The index, the actor and the purchase do not count here.
bool InputCmd::IsEmpty() const {
  HOOK(&InputCmd::IsEmpty, this);
  return !keyBits && !HasJoyStickLeftInput() && !HasJoyStickRightInput() && !HasUseID() && !useID && !useNum;
}

// Members that are not named here return to their defaults, so a new field is cleared unless it is
// added to the list. `filler` is kept too.
void InputCmd::Clear() {
  HOOK(&InputCmd::Clear, this);
  *this = {.actorNr = actorNr, .inputIndex = inputIndex, .filler = filler};
}

void InputCmd::Clone(const InputCmd& other) {
  HOOK(&InputCmd::Clone, this, other);
  // Everything is copied first and the exceptions are then put back from the old value, so a new
  // field is cloned unless it is added to the line below.
  const InputCmd kept = std::exchange(*this, other);
  std::tie(castId, castNum, shopId, Extra) = std::tie(kept.castId, kept.castNum, kept.shopId, kept.Extra);
}

std::string InputCmd::ToString() const {
  HOOK(&InputCmd::ToString, this);
  return Format(
      "actor:{0};index:{1};key:{2};js_lx:{3};js_ly:{4};js_lz:{5};js_rx:{6};js_ry:{7};js_rz:{8}; "
      "type:{9};id:{10};num:{11};",
      actorNr, inputIndex, keyBits, int(js_lx), int(js_ly), int(js_lz), int(js_rx), int(js_ry), int(js_rz),
      int(useType), useID, int(useNum));
}

// Scripts see each key as a property of the command, which is 0 or 1.
#define CMD_KEY_PROPERTY(unused, key)                      \
  int GetCmd##key(const InputCmd& cmd) {                   \
    HOOK_AS("InputCmd.Get" #key, &GetCmd##key, cmd);       \
    return cmd.Has(CmdKey::key);                           \
  }                                                        \
  void SetCmd##key(InputCmd& cmd, int flag) {              \
    HOOK_AS("InputCmd.Set" #key, &SetCmd##key, cmd, flag); \
    InputCmd::SetBit(cmd.keyBits, int(CmdKey::key), flag); \
  }
// A key added to CmdKey becomes a property only when it is listed here as well.
ENGINE_EACH(CMD_KEY_PROPERTY, , Up, Down, Left, Right, Move, Look, Sneak, GhostRun, Define, Attack_Light, Attack_Hight,
            UseThings, Disconnect, Off_Line)

const bool kInputCmdConstants = script::Expose<&InputCmd::FLOAT_INT_PARAM>();
TYPES(InputCmd, InputCmdUseType, CmdKey);

}  // namespace game
