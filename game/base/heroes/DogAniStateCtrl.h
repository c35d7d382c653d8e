// DogAniStateCtrl asks the dog's animator for a pose, by the way that leads there from the present pose. Without an
// animator it does nothing.
#pragma once

#include "engine/animation/Animator.h"
#include "game/Common.h"

namespace game {

class DogAnimation : public Component {
 public:
  Ref<Animator> ani;
  FIELDS(DogAnimation, ani)

  int CurrentHash() const;  // of the path of the animator's state, or 0
  void OnCreated() override { ani = Owner().Get<Animator>(); }

 protected:
  bool Is(std::string_view state) const;
  void Fire(const std::string& trigger) const;
  void Set(const std::string& parameter, bool value) const;
};

class DogAniStateCtrl : public DogAnimation {
 public:
  FIELDS(DogAniStateCtrl)

  void Anispeed(float speed);
  void Idle();
  void SimpleIdle();
  void Rest();
  void Sleep();
  void Walk();
  void Run();
  void Eat();
  void SitDown();
  void ToSleep();
  void EatAndRun();

 private:
  bool IsDown() const;
  void GetUp() const;
  void PlayAfterIdle(const std::string& state);
};

// DogStateCtrl is for scripts that bring a dog whose animator has the older names.
class DogStateCtrl : public DogAnimation {
 public:
  FIELDS(DogStateCtrl)

  void AnimSpeed(float speed);
  bool IsRunState() const;
  void IAni();
  void Idle();
  void Walk();
  void SimpleIdle();
  void SitDown();
  void ToSleep();
  void StandUp();
  void EatAndRun();
  void Run();
};

}  // namespace game
