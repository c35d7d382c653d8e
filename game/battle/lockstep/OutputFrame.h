// OutputFrame is what the relay declares to have happened in one step: the players' commands, and its own word on
// deaths, the end of the match and purchases.
#pragma once

#include "game/battle/lockstep/InputCmd.h"

namespace game {

enum class SystemInputType {
  LockStepReady = 1,
  PlayerDisconnect,
  PlayerDead,
  GameOver,
  BuyItem,
  PlayerOffline,
  PlayerOnline
};
ENUM(SystemInputType, LockStepReady, PlayerDisconnect, PlayerDead, GameOver, BuyItem, PlayerOffline, PlayerOnline)

struct SystemInputInfo {
  int frameNum = 0;
  SystemInputType inputType{};
  FIELDS(SystemInputInfo, frameNum, inputType)

  SystemInputInfo(int frame, SystemInputType type) : frameNum(frame), inputType(type) {}
  virtual ~SystemInputInfo() = default;
};

struct PlayerDeadInfo : SystemInputInfo {
  int actorNr = 0, rank = 0, clientFrameNum = 0, reason = 0;
  FIELDS(PlayerDeadInfo, actorNr, rank, clientFrameNum, reason)

  explicit PlayerDeadInfo(int frame = 0) : SystemInputInfo(frame, SystemInputType::PlayerDead) {}
};

struct GameOverInfo : SystemInputInfo {
  int type = 0, clientFrameNum = 0;
  FIELDS(GameOverInfo, type, clientFrameNum)

  explicit GameOverInfo(int frame = 0) : SystemInputInfo(frame, SystemInputType::GameOver) {}
};

struct BuyItemInfo : SystemInputInfo {
  static constexpr int kPaid = 200;

  int actorNr = 0, status = 0, itemID = 0, count = 0;
  int shopID = 0;  // the shop's serial number times 10,000
  FIELDS(BuyItemInfo, actorNr, status, itemID, count, shopID)

  explicit BuyItemInfo(int frame = 0) : SystemInputInfo(frame, SystemInputType::BuyItem) {}
};

using SystemInputs = std::vector<std::shared_ptr<SystemInputInfo>>;

struct OutputFrame {
  int frameNum = 0;
  std::vector<InputCmd> inputs{};  // as received: in the order of the wire, the fillers last
  SystemInputs systemInputs{};
  FIELDS(OutputFrame, frameNum, inputs, systemInputs)

  void AddInput(const InputCmd& cmd) {
    HOOK_INLINE(&OutputFrame::AddInput, this, cmd);
    inputs.push_back(cmd);
  }
  void AddSystemInput(std::shared_ptr<SystemInputInfo> info) {
    HOOK_INLINE(&OutputFrame::AddSystemInput, this, info);
    systemInputs.push_back(std::move(info));
  }
  bool IsEmpty() const { return inputs.empty() && systemInputs.empty(); }
};

}  // namespace game
