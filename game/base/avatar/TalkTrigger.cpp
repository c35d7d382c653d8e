// TalkTrigger chooses the talk target anew only when a hero enters or leaves the zone.
#include "game/base/avatar/TalkTrigger.h"

#include "game/Common.h"
#include "game/base/avatar/CharactorView.h"
#include "game/base/heroes/DogMoveAI.h"
#include "game/data/Model.h"
#include "game/data/outings/MarchMissionInfo.h"

namespace game {
namespace {

void NoticeDog(const Collider& other, bool beside) {
  auto* dog = other.Owner().Get<DogMoveAI>();
  if (!dog) return;
  dog->isBesideOldMan = beside;
  dog->isBesideOldManIsChanged = true;
  if (!beside)
    MsgCenter::SendMsgEasy(UIMainPanel::HideFeedingDogBtn);
  else if (!model::Missions().isFed)
    MsgCenter::SendMsgEasy(UIMainPanel::ShowFeedingDogBtn);
}

}  // namespace

void TalkTrigger::Init(CharactorView* owner) {
  HOOK(&TalkTrigger::Init, this, owner);
  view = owner;
}

void TalkTrigger::OnTriggerEnter(Collider* other) {
  HOOK(&TalkTrigger::OnTriggerEnter, this, other);
  NoticeDog(*other, true);
  auto* hero = other->Owner().Get<NpcView>();
  if (!hero) return;
  if (Ref<NpcView>& entry = targetDis[hero->currNpcId]; !entry) entry = hero;
  CheckTalk();
}

void TalkTrigger::OnTriggerExit(Collider* other) {
  HOOK(&TalkTrigger::OnTriggerExit, this, other);
  NoticeDog(*other, false);
  const auto* hero = other->Owner().Get<NpcView>();
  if (!hero) return;
  if (Ref<NpcView>* entry = targetDis.Find(hero->currNpcId)) *entry = nullptr;
  CheckTalk();
}

// A hero who leaves through the portal is switched off, which sends no OnTriggerExit, so OnStep looks for such heroes.
void TalkTrigger::OnStep() {
  for (auto& [id, hero] : targetDis) {
    if (!hero || hero->Owner().IsActive()) continue;
    hero = nullptr;
    CheckTalk();
  }
}

// The avatar is switched off during a night on watch. A hero who walks away in that time sends no OnTriggerExit, so the
// zone forgets all heroes.
void TalkTrigger::OnDisabled() {
  if (!view) return;
  for (auto& [id, hero] : targetDis) hero = nullptr;
  CheckTalk();
}

void TalkTrigger::CheckTalk() {
  HOOK(&TalkTrigger::CheckTalk, this);
  if (targetDis.Empty()) return;
  NpcView* nearest = nullptr;
  float least = 9999;
  for (const auto& [id, hero] : targetDis) {
    if (!hero || !IsFreeToTalk(*hero)) continue;
    const float distance = Distance(view->Owner().Position(), hero->Owner().Position());
    if (distance >= least) continue;
    least = distance;
    nearest = hero.Get();
  }

  view->talkTarget = nearest;
  if (nearest) {
    MsgCenter::SendMsgEasy(UISmallTalkPanel::AddTarget, &nearest->Owner());
    MsgCenter::SendMsgEasy(UIMainPanel::ShowSmallTalkBtn);
  } else {
    MsgCenter::SendMsgEasy(UISmallTalkPanel::RemoveTarget);
    MsgCenter::SendMsgEasy(UIMainPanel::HideSamllTalkBtn);
  }
}

TYPES(TalkTrigger);

}  // namespace game
