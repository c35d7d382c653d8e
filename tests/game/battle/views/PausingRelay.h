// PausingRelay replaces a shown battle's loopback by a relay behind a line that pauses now and then. Like the real
// relay, it passes on one command in each frame. Without a command the player stands still for a tick; if several wait,
// one that says the same as the next is skipped.
#pragma once

#include <deque>
#include <random>

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/world/BattleWorld.h"
#include "game/core/GlobalConfig.h"

namespace game {

class PausingRelay : public Component, public INetworkService {
 public:
  static constexpr int kOrder = -1;  // before the launcher, like the loopback
  FIELDS(PausingRelay)

  static void TakeOver() {
    PausingRelay& relay = Object::Create("PausingRelay").Add<PausingRelay>();
    relay.battle_ = &BattleWorld::Current();
    relay.battle_->services.AddService<INetworkService>(relay);
    Service<StateService>().IsClientMode = false;
  }

  void SendMessageToServer(const InputCmd& cmd) override {
    onTheWay_.emplace_back();
    onTheWay_.back().Clone(cmd);
  }

  void OnFrame() override {
    const BattleWorld::Scope scope(*battle_);
    for (due_ += Clock::Delta(); due_ >= GlobalConfig::LockTime.ToFloat(); due_ -= GlobalConfig::LockTime.ToFloat())
      Tick();
  }

 private:
  void Tick() {
    constexpr int kPause = 4, kDelay = 2;  // ticks
    if (--untilSteady_ < -int(chance_() % 15)) untilSteady_ = kPause;
    for (; untilSteady_ <= 0 && !onTheWay_.empty(); onTheWay_.pop_front()) commands_.push_back(onTheWay_.front());
    back_.push_back({.frameNum = ++frames_, .inputs = {Next()}});
    if (back_.size() <= kDelay) return;
    Service<FrameService>().OfferOutput(back_.front());
    back_.pop_front();
  }

  InputCmd Next() {
    const auto content = [](const InputCmd& cmd) {
      const std::vector<uint8_t> bytes = cmd.GetKeyBytes();
      return std::vector(bytes.begin() + sizeof cmd.inputIndex, bytes.end());
    };
    while (commands_.size() > 2 && content(commands_[0]) == content(commands_[1])) commands_.pop_front();
    if (commands_.empty()) return {.actorNr = battle_->match.actorNr, .inputIndex = frames_, .filler = true};
    const InputCmd next = commands_.front();
    commands_.pop_front();
    return next;
  }

  Ref<BattleWorld> battle_;
  std::deque<InputCmd> onTheWay_, commands_;
  std::deque<OutputFrame> back_;
  std::mt19937 chance_{1};
  int untilSteady_ = 0, frames_ = 0;
  double due_ = 0;
};

}  // namespace game
