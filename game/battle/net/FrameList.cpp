#include "game/battle/net/FrameList.h"

#include "engine/core/Bytes.h"

namespace game {
namespace {

struct DamagedList {};

std::string_view TakeBytes(std::string_view& rest, size_t count) {
  if (rest.size() < count) throw DamagedList();
  const std::string_view taken = rest.substr(0, count);
  rest.remove_prefix(count);
  return taken;
}

int TakeInt(std::string_view& rest) {
  return int(ReadUint32(TakeBytes(rest, 4)));
}

// TakeCount limits a list to as many parts as there are bytes left, whatever its count says.
int TakeCount(std::string_view& rest) {
  const int count = TakeInt(rest);
  if (count < 0 || size_t(count) > rest.size()) throw DamagedList();
  return count;
}

int At(const std::vector<int>& values, size_t index) {
  if (index >= values.size()) throw DamagedList();
  return values[index];
}

}  // namespace

std::vector<int> FrameListReader::deserialize(std::string_view data) {
  std::vector<int> values;
  for (int left = TakeCount(data); left > 0; --left) values.push_back(TakeInt(data));
  return values;
}

std::optional<std::vector<OutputFrame>> FrameListReader::Read(std::string_view list) const {
  try {
    std::vector<OutputFrame> frames;
    for (int left = TakeCount(list); left > 0; --left) frames.push_back(ReadFrame(list));
    return frames;
  } catch (const DamagedList&) {
    return std::nullopt;
  }
}

OutputFrame FrameListReader::ReadFrame(std::string_view& rest) const {
  TakeInt(rest);
  OutputFrame frame{.frameNum = TakeInt(rest)};
  for (int left = TakeCount(rest); left > 0; --left) {
    const int actorNr = TakeInt(rest);
    const int length = TakeInt(rest);  // the length of a command
    if (actorNr == 0) {
      const auto type = SystemInputType(TakeInt(rest));
      AnalyseSystemInput(frame, type, deserialize(TakeBytes(rest, size_t(TakeCount(rest)))));
      continue;
    }
    if (length < 0) throw DamagedList();
    const std::string_view bytes = TakeBytes(rest, size_t(length));
    if (InputCmd cmd{.actorNr = actorNr}; cmd.SetKeyFromBytes({bytes.begin(), bytes.end()})) frame.AddInput(cmd);
  }
  return frame;
}

void FrameListReader::AnalyseSystemInput(OutputFrame& frame, SystemInputType type,
                                         const std::vector<int>& values) const {
  if (type == SystemInputType::PlayerDisconnect) {
    for (const int actorNr : values) {
      if (disconnected) disconnected(actorNr);
      frame.AddInput({.actorNr = actorNr, .inputIndex = INT32_MAX, .keyBits = 1 << int(CmdKey::Disconnect)});
    }
  }
  if (type == SystemInputType::PlayerOffline || type == SystemInputType::PlayerOnline) {
    for (const int actorNr : values)
      if (lineChanged) lineChanged(actorNr, type == SystemInputType::PlayerOnline);
  }
  if (type == SystemInputType::PlayerDead) {
    const auto death = std::make_shared<PlayerDeadInfo>(frame.frameNum);
    std::tie(death->actorNr, death->rank, death->clientFrameNum, death->reason) =
        std::tuple(At(values, 0), At(values, 1), At(values, 2), At(values, 3));
    frame.AddSystemInput(death);
  }
  if (type == SystemInputType::GameOver) {
    const auto end = std::make_shared<GameOverInfo>(frame.frameNum);
    std::tie(end->type, end->clientFrameNum) = std::tuple(At(values, 0), At(values, 1));
    frame.AddSystemInput(end);
  }
  if (type == SystemInputType::BuyItem) {
    const auto purchase = std::make_shared<BuyItemInfo>(frame.frameNum);
    std::tie(purchase->actorNr, purchase->status, purchase->itemID, purchase->count, purchase->shopID) =
        std::tuple(At(values, 0), At(values, 1), At(values, 2), At(values, 3), At(values, 4));
    frame.AddSystemInput(purchase);
  }
}

}  // namespace game
