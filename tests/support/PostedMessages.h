// PostedMessages keeps the messages that are posted on the bus under some ids, for tests to look at.
#pragma once

#include "game/framework/Face.h"
#include "game/framework/ui/dialogs/BoxDetails.h"

namespace game {

class PostedMessages : public IEvent {
 public:
  struct Posted {
    MsgId id = 0;
    int number = 0;           // the value, if it is an int or an int with a callback
    engine::Action<> then{};  // the callback
  };

  explicit PostedMessages(std::vector<MsgId> ids) : ids_(std::move(ids)) { Face::facade().RegisterEvent(this); }
  ~PostedMessages() override { Face::facade().RemoveEvent(this); }

  std::vector<MsgId> MessageID() const override { return ids_; }

  void Process(IMessage& message) override {
    Posted& posted = all.emplace_back(Posted{.id = message.ID});
    if (const int* number = message.Body->Get<int>()) posted.number = *number;
    if (const auto* pair = message.Body->Get<int, engine::Action<>>()) posted = {message.ID, pair->Data, pair->Param};
    if (const auto* box = message.Body->Get<int, BoxDetails>()) posted = {message.ID, box->Data, box->Param.ok};
  }

  std::vector<MsgId> Ids() const {
    std::vector<MsgId> ids;
    for (const Posted& posted : all) ids.push_back(posted.id);
    return ids;
  }

  std::vector<int> Numbers(MsgId id) const {
    std::vector<int> numbers;
    for (const Posted& posted : all)
      if (posted.id == id) numbers.push_back(posted.number);
    return numbers;
  }

  std::vector<Posted> all;

 private:
  std::vector<MsgId> ids_;
};

}  // namespace game
