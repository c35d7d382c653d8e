// AbstractCharactorBehaviourFsmMgr is the state machine of what a character is doing. The current state decides whether
// it may be left for the requested one. A refused request is dropped; the controller asks again in the next frame.
#pragma once

#include "game/framework/MsgCenter.h"
#include "game/offline/characters/CharactorAnimState.h"
#include "game/offline/characters/OffLineCharactorData.h"

namespace game::offline {

class AbStractCharactorBehaviourState;

class AbstractCharactorBehaviourFsmMgr : public Entry {
 public:
  Ref<OffLineCharactorView> currView;
  std::shared_ptr<AbStractCharactorBehaviourState> currState;
  Dictionary<Behaviour, std::shared_ptr<AbStractCharactorBehaviourState>> currStateDic;
  bool check = false;  // the last answer of a state
  FIELDS(AbstractCharactorBehaviourFsmMgr, currView, currState, currStateDic, check)

  explicit AbstractCharactorBehaviourFsmMgr(OffLineCharactorView* view);

  void OnBehaviourUpdate();
  // A state that accepts its own id starts again. If OnEnter requests another state, the state that is being entered
  // already decides.
  bool ChangeBehaviourState(Behaviour target);

 protected:
  // The first state is current from the start, without OnEnter.
  template <class... State>
  void Register() {
    (Add(State::kKey, std::make_shared<State>()), ...);
  }

 private:
  void Add(Behaviour key, const std::shared_ptr<AbStractCharactorBehaviourState>& state);
};

class AbStractCharactorBehaviourState : public Hookable, protected MsgSender {
 public:
  Ref<AbstractCharactorBehaviourFsmMgr> currBehaviourFsmMgr;
  Behaviour m_State;
  FIELDS(AbStractCharactorBehaviourState, currBehaviourFsmMgr, m_State)

  explicit AbStractCharactorBehaviourState(Behaviour id) : m_State(id) {}
  virtual ~AbStractCharactorBehaviourState() = default;

  virtual bool ChangeBehaviourState(Behaviour target) = 0;
  virtual void OnEnter();
  virtual void OnExcute();  // every frame
  virtual void OnExit();

 protected:
  static bool IsAnyOf(Behaviour target, std::initializer_list<Behaviour> ids) {
    return std::find(ids.begin(), ids.end(), target) != ids.end();
  }
  static bool Overpowers(Behaviour target);  // a stun, a fall, death, or the state's own end
  static bool Interrupts(Behaviour target);  // those, and any hit

  OffLineCharactorView& View() const;
  OffLineInputInfo& inputInfo() const;
  OffLineCharactorData& dataInfo() const;
  void Show(CharactorState state) const;
  void Request(Behaviour target) const { currBehaviourFsmMgr->ChangeBehaviourState(target); }
  void End() const { Request(Behaviour::StateEnd); }
};

// A state that reports `kId`, and is registered under it unless it names another key.
template <class Base, Behaviour kId>
class BehaviourState : public Base {
 public:
  static constexpr Behaviour kKey = kId;

  BehaviourState() : Base(kId) {}
};

}  // namespace game::offline
