#include "game/tutorial/story/StoryTriggers.h"

#include "engine/core/Strings.h"

namespace game {
namespace {

bool IsStoryHero(const Collider& other) {
  return other.Owner().name == "MainRole";
}

}  // namespace

void TeachMoveTriggerView::OnCreated() {
  On<&TeachMoveTriggerView::Activate>(TeachScnenEvent::ActiveMoveTrigger);
  On<&TeachMoveTriggerView::Deactivate>(TeachScnenEvent::HideMoveTrigger);
}

void TeachMoveTriggerView::OnStarted() {
  if (isSimple) Inital();
}

void TeachMoveTriggerView::Inital() {
  HOOK(script::overload<void()>(&TeachMoveTriggerView::Inital), this);
  activeTrigger = finish = false;
  coll = Owner().Get<Collider>();
  if (coll) coll->isTrigger = false;
}

void TeachMoveTriggerView::Inital(TriggerType kind) {
  HOOK(script::overload<void(TriggerType)>(&TeachMoveTriggerView::Inital), this, kind);
  type = kind;
  Inital();
}

void TeachMoveTriggerView::Activate(TriggerType kind) {
  if (kind != type) return;
  activeTrigger = true;
  if (coll) coll->isTrigger = true;
  ShowWay(true);
  SendMsgEasy(QuestEvent::QuestDo);
}

void TeachMoveTriggerView::ShowWay(bool shown) {
  if (Object* arrow = Owner().FindChild("Here")) arrow->SetActive(shown);
}

// The gate stays open, but no longer counts the hero.
void TeachMoveTriggerView::Deactivate(TriggerType kind) {
  if (kind != type) return;
  activeTrigger = false;
  SendMsgEasy(QuestEvent::QuestDo);
}

void TeachMoveTriggerView::OnTriggerEnter(Collider* other) {
  HOOK(&TeachMoveTriggerView::OnTriggerEnter, this, other);
  if (!IsStoryHero(*other) || !activeTrigger || std::exchange(finish, true)) return;
  ShowWay(false);
  SendMsgEasy(QuestEvent::QuestDo);
}

void TeachGrassTriggerView::OnStarted() {
  if (isSimple) Inital();
}

void TeachGrassTriggerView::Inital() {
  HOOK(&TeachGrassTriggerView::Inital, this);
  const std::vector<std::string_view> parts = Split(Owner().name, '_');
  const auto type = parts.size() > 2 ? ParseInt(parts[1]) : std::nullopt;
  const auto id = parts.size() > 2 ? ParseInt(parts[2]) : std::nullopt;
  if (!type || !id) return Log::Error("\"{}\" names no item", Owner().name);
  itemInfo = {ItemType(*type), *id, &Owner(), ObjInteractiveType::Collect};
}

void TeachGrassTriggerView::OnTriggerEnter(Collider* other) {
  HOOK(&TeachGrassTriggerView::OnTriggerEnter, this, other);
  Tell(*other);
}

void TeachGrassTriggerView::OnTriggerExit(Collider* other) {
  HOOK(&TeachGrassTriggerView::OnTriggerExit, this, other);
  Tell(*other);
}

// GetItemInfo puts the item on the hero's list, or takes it off if the list already has it.
void TeachGrassTriggerView::Tell(const Collider& other) {
  if (IsStoryHero(other)) MsgCenter::SendMsgEasy(CharacterEvent::GetItemInfo, itemInfo);
}

TYPES(TeachMoveTriggerView, TeachGrassTriggerView, TriggerType);

}  // namespace game
