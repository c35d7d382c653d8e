/*
 * Runs one guest's figure as a state machine, from looking for the avatar to bed or departure.
 * Each state has a step for entering it and one for the frames after that, and OnFrame picks
 * between them by stateChanged. Next leaves the entering to the following frame, while ChangeState
 * does it at once. The flag guestWillLeave splits the course in two: before it is set a guest
 * greets, passes the time and goes to bed, and afterwards says goodbye and leaves. At the end of
 * either course the figure takes itself off the manager's list and is destroyed.
 */
#include "game/base/guests/GuestUnit.h"

#include "engine/core/Random.h"
#include "game/base/guests/GateCrossing.h"
#include "game/base/guests/GuestCarUnit.h"
#include "game/base/guests/GuestManager.h"
#include "game/base/yard/Yard.h"
#include "game/data/tables/ConfigExtensions.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"

namespace game {
namespace {

constexpr float kGuestSpeed = 1.5f, kGuestTalkSeconds = 3, kLooksAtOwnerWithin = 3;
constexpr float kOwnerStep = 0.75f;  // metres; the aim follows the avatar in steps, as each costs a search

// Never negative: for time 100 it gives 60 at clock 40, and 0 at clock 130.
int SecondsUntil(int time) {
  return GuestClock() < time ? time - GuestClock() : 0;
}

}  // namespace

// The table is indexed by the value of the state, so its rows must stand in the order of
// GuestState. The first row is empty, and a value outside the table also gives no steps.
GuestUnit::Steps GuestUnit::StepsOf(GuestState state) {
  using G = GuestUnit;
  static constexpr Steps kSteps[] = {{},
                                     {&G::FindingStopPosBehaviour, &G::FindingStopPosUpdate},
                                     {&G::StayingBehaviour, &G::StayingUpdate},
                                     {&G::WanderingBehaviour, &G::WanderingUpdate},
                                     {&G::IdlingBehaviour, &G::IdlingUpdate},
                                     {&G::GoSleepBehaviour, &G::GoSleepUpdate},
                                     {&G::GetUpBehaviour, &G::GetUpUpdate},
                                     {&G::FindOwnerBehaviour, &G::FindOwnerUpdate},
                                     {&G::TalkBehaviour, &G::TalkUpdate},
                                     {&G::LeaveBehaviour, &G::LeaveUpdate}};
  return size_t(state) < std::size(kSteps) ? kSteps[size_t(state)] : Steps{};
}

void GuestUnit::InitialGuest() {
  HOOK(&GuestUnit::InitialGuest, this);
  agent = &Owner().GetOrAdd<NpcMoveAI>();
  aniCtrl = &Owner().GetOrAdd<AnimatorBaseModel>();
  // The agent walks towards this separate object, not towards a bare point. It belongs to the
  // figure and is destroyed in OnDestroyed.
  aimTrans = &Object::Create("aim==>guest0");
  aimTrans->SetPosition(Owner().Position());
  agent->speed = kGuestSpeed;
  agent->target = aimTrans;
  // This is the state of a new figure unless the manager changes it. InitialGuest has to run
  // before any state is entered, as the steps use agent, aniCtrl and aimTrans.
  Next(GuestState::FindingOwner);
}

void GuestUnit::InitialParameter(const std::string& guid, int id, bool checkOut, Vec3 park, Vec3 appear,
                                 ParkDirection direction, Vec3 room, Vec3 stop) {
  using Form = void(const std::string&, int, bool, Vec3, Vec3, ParkDirection, Vec3, Vec3);
  HOOK(script::overload<Form>(&GuestUnit::InitialParameter), this, guid, id, checkOut, park, appear, direction, room,
       stop);
  InitialParameter(guid, id, checkOut, park, room);
  appearPoint = appear;
  parkDir = direction;
  stopPoint = stop;
}

void GuestUnit::InitialParameter(const std::string& guid, int id, bool checkOut, Vec3 park, Vec3 room) {
  HOOK(script::overload<void(const std::string&, int, bool, Vec3, Vec3)>(&GuestUnit::InitialParameter), this, guid, id,
       checkOut, park, room);
  guestGUID = guid;
  guestID = id;
  guestWillLeave = checkOut;
  parkPoint = park;
  roomPoint = room;
}

void GuestUnit::OnStarted() {
  HOOK_OVER(&GuestUnit::OnStarted, Component::OnStarted, this);
  LoadFixData();
  SetParkDir();
  Owner().SetLocalScale(GuestManager::kFigureScale);
}

void GuestUnit::LoadFixData() {
  HOOK(&GuestUnit::LoadFixData, this);
  checkGuestTime = ConfigExtensions::Value<int>(Config::GuestCheckPointOfTime);
  const GuestFix* row = StaticData::Current().StaticFix<GuestFix>(guestID);
  // Without a row the fields keep the values they had.
  if (!row) return;
  guestPath = row->GuestPath;
  guestName = row->GuestName;
  vehicles = row->Vehicles != 0;
  vehiclesPath = row->VehiclesPath;
  vehiclesName = row->VehiclesName;
  bornTime = row->BornTime;
  goSleepTime = row->GoSleepTime;
  leaveRoomTime = row->LeaveRoomTime;
  leaveMotelTime = row->LeaveMotelTime;
  guestMode = GetGuestBehaviorMode(row->GusetBehaviorMode);
  talkID = row->TalkID;
}

GuestBehaviorMode GuestUnit::GetGuestBehaviorMode(int value) const {
  HOOK(&GuestUnit::GetGuestBehaviorMode, this, value);
  // A number outside 1 to 3 counts as Active, so 0 or 7 makes the guest wander.
  return value >= 1 && value <= 3 ? GuestBehaviorMode(value) : GuestBehaviorMode::Active;
}

// Puts appearPoint beside the parked car, where a guest with a car walks on leaving. For a slot at
// (10, 0, 4) that is (10, 0, 5.5) when facing E and (8.5, 0, 4) when facing N. With other
// directions the point given to InitialParameter stays.
void GuestUnit::SetParkDir() {
  HOOK(&GuestUnit::SetParkDir, this);
  if (parkDir == ParkDirection::E) appearPoint = parkPoint + Vec3{0, 0, 1.5f};
  if (parkDir == ParkDirection::N) appearPoint = parkPoint + Vec3{-1.5f, 0, 0};
}

void GuestUnit::OnFrame() {
  const Steps steps = StepsOf(curState);
  // The flag is cleared before the step runs, because the step may call Next and set it again.
  // Clearing it afterwards would lose the entering of the new state.
  const auto step = std::exchange(stateChanged, false) ? steps.enter : steps.update;
  if (step) (this->*step)();
}

void GuestUnit::OnDestroyed() {
  HOOK_OVER(&GuestUnit::OnDestroyed, Component::OnDestroyed, this);
  Destroy(aimTrans.Get());
  GuestManager* manager = GuestManager::instance();
  // The manager may already hold the next morning's figure of the same guest.
  if (manager && manager->currentGuestUnit.Get(guestGUID).Get() == this) manager->RemoveGuestUnit(guestGUID);
}

void GuestUnit::ChangeState(GuestState state) {
  HOOK(&GuestUnit::ChangeState, this, state);
  // Asking for the current state does nothing, so a walk or a timer under way is not started
  // afresh. A stateChanged left by an earlier Next stays set, so an entering step must bear being
  // run twice.
  if (std::exchange(curState, state) == state) return;
  if (const auto enter = StepsOf(state).enter) (this->*enter)();
}

void GuestUnit::Change2GetUpState() {
  HOOK(&GuestUnit::Change2GetUpState, this);
  Next(GuestState::GetUp);
}

void GuestUnit::Next(GuestState state) {
  curState = state;
  stateChanged = true;
}

int GuestUnit::GoSleepTimes() const {
  HOOK(&GuestUnit::GoSleepTimes, this);
  // goSleepTime counts from checkGuestTime, while the two leaving times below are compared with
  // the clock directly.
  return SecondsUntil(checkGuestTime + goSleepTime);
}

int GuestUnit::LeaveRoomTimes() const {
  HOOK(&GuestUnit::LeaveRoomTimes, this);
  return SecondsUntil(leaveRoomTime);
}

int GuestUnit::LeaveMotelTimes() const {
  HOOK(&GuestUnit::LeaveMotelTimes, this);
  return SecondsUntil(leaveMotelTime);
}

Object* GuestUnit::OldMan() const {
  HOOK(&GuestUnit::OldMan, this);
  const Yard* motel = Yard::Current();
  return motel ? motel->oldMan.Get() : nullptr;
}

Vec3 GuestUnit::RandomTargetPos() const {
  HOOK(&GuestUnit::RandomTargetPos, this);
  const Yard* motel = Yard::Current();
  // Without a yard the guest's own position is the goal, so there is nowhere to walk.
  return motel ? motel->GetAStarRandomPos(Owner().Position(), 4, 4) : Owner().Position();
}

void GuestUnit::WalkTo(Vec3 goal) {
  agent->Follow(*aimTrans, goal, agent->speed);
  agent->endDistance = 0.2f;
  agent->canMove = true;
  aniCtrl->Move();
}

void GuestUnit::Stand() {
  agent->canMove = false;
  aniCtrl->Prepare();
}

void GuestUnit::Say(int line) {
  const auto row = StaticData::Current().GetTalkFix().Get(talkID);
  // A negative line becomes a huge number in the cast, so the one comparison keeps out both ends.
  if (row && size_t(line) < row->talkList.size())
    MsgCenter::SendMsgEasy(UISmallTalkPanel::ShowTalks, &Owner(), row->talkList[size_t(line)]);
}

// Says how a guest passes the time, by mode. A guest of mode Line does not linger and goes
// straight on to the state the caller names. None tells the caller to stay in the present state.
GuestState GuestUnit::Pastime(GuestState ofOneInAHurry) const {
  switch (guestMode) {
    case GuestBehaviorMode::Line:
      return ofOneInAHurry;
    case GuestBehaviorMode::Active:
      return GuestState::Wandering;
    case GuestBehaviorMode::Inactive:
      return GuestState::FindingStopPos;
    default:
      return GuestState::None;
  }
}

// FollowTimetable returns true, and sends the guest off, when it is time to go to bed or to say goodbye.
bool GuestUnit::FollowTimetable() {
  // After true the caller must not change the state again, or the new one would be overwritten.
  // This is why the update steps test it first.
  if ((guestWillLeave ? LeaveMotelTimes() : GoSleepTimes()) > 0) return false;
  Next(guestWillLeave ? GuestState::FindingOwner : GuestState::GoSleep);
  return true;
}

void GuestUnit::FindOwnerBehaviour() {
  HOOK(&GuestUnit::FindOwnerBehaviour, this);
  WalkTo((OldMan() ? *OldMan() : Owner()).Position());
  // Set after WalkTo, which puts endDistance at 0.2, so that the guest stops at some distance from
  // the avatar.
  agent->endDistance = 1;
}

void GuestUnit::FindOwnerUpdate() {
  HOOK(&GuestUnit::FindOwnerUpdate, this);
  // At night guests stop looking for the avatar.
  if (IsGuestsNight()) return Next(guestWillLeave ? GuestState::Leave : GuestState::GoSleep);
  // If the avatar has moved 0.5 from the aim, the aim stays; at 0.8 it jumps to the avatar. The
  // steps add up, since the distance is measured from the aim.
  if (const Object* owner = OldMan(); owner && Distance(owner->Position(), aimTrans->Position()) > kOwnerStep)
    aimTrans->SetPosition(owner->Position());
  if (IsOver(agent->EndOfWay())) Next(GuestState::Talk);
}

void GuestUnit::TalkBehaviour() {
  HOOK(&GuestUnit::TalkBehaviour, this);
  Stand();
  talkTimer = 0;
  // Lines from kFirstGoodbye on are for guests who leave, those before it for guests who arrive.
  Say(guestWillLeave ? Random::Range(kFirstGoodbye, kLines) : Random::Range(0, kFirstGoodbye));
  if (guestWillLeave) SoundFrom(Owner(), "coin");
}

void GuestUnit::TalkUpdate() {
  HOOK(&GuestUnit::TalkUpdate, this);
  StayingGuestLookAtOwner();
  if ((talkTimer += Clock::Delta()) < kGuestTalkSeconds) return;
  const GuestState next = guestWillLeave ? GuestState::Leave : Pastime(GuestState::GoSleep);
  if (next != GuestState::None) Next(next);
}

void GuestUnit::FindingStopPosBehaviour() {
  HOOK(&GuestUnit::FindingStopPosBehaviour, this);
  WalkTo(stopPoint);
}

void GuestUnit::FindingStopPosUpdate() {
  HOOK(&GuestUnit::FindingStopPosUpdate, this);
  if (FollowTimetable() || !IsOver(agent->EndOfWay(0.5f))) return;
  // This turn is immediate. While staying, the guest then turns gradually, and only with the
  // avatar close by.
  if (const Object* owner = OldMan()) GuestManager::RotateTarget(Owner(), owner->Position());
  ChangeState(GuestState::Staying);
}

void GuestUnit::StayingBehaviour() {
  HOOK(&GuestUnit::StayingBehaviour, this);
  Stand();
}

void GuestUnit::StayingUpdate() {
  HOOK(&GuestUnit::StayingUpdate, this);
  StayingGuestLookAtOwner();
  FollowTimetable();
}

void GuestUnit::StayingGuestLookAtOwner() {
  HOOK(&GuestUnit::StayingGuestLookAtOwner, this);
  Object* owner = OldMan();
  if (owner && Distance(owner->Position(), Owner().Position()) < kLooksAtOwnerWithin) GradualRotateTarget(*owner);
}

void GuestUnit::GradualRotateTarget(Object& target) {
  HOOK(&GuestUnit::GradualRotateTarget, this, target);
  GuestManager::RotateTarget(Owner(), target);
}

void GuestUnit::WanderingBehaviour() {
  HOOK(&GuestUnit::WanderingBehaviour, this);
  // Wandering and Idling take turns: a walk to a random point, then a rest of 1 to 5 seconds,
  // until FollowTimetable ends it.
  WalkTo(RandomTargetPos());
}

void GuestUnit::WanderingUpdate() {
  HOOK(&GuestUnit::WanderingUpdate, this);
  if (!FollowTimetable() && IsOver(agent->EndOfWay(0.2f))) ChangeState(GuestState::Idling);
}

void GuestUnit::IdlingBehaviour() {
  HOOK(&GuestUnit::IdlingBehaviour, this);
  Stand();
  idleTimer = 0;
  rollIdleTime = Random::Range(1.f, 5.f);
}

void GuestUnit::IdlingUpdate() {
  HOOK(&GuestUnit::IdlingUpdate, this);
  if (!FollowTimetable() && (idleTimer += Clock::Delta()) >= rollIdleTime) ChangeState(GuestState::Wandering);
}

void GuestUnit::GoSleepBehaviour() {
  HOOK(&GuestUnit::GoSleepBehaviour, this);
  WalkTo(roomPoint);
}

void GuestUnit::GoSleepUpdate() {
  HOOK(&GuestUnit::GoSleepUpdate, this);
  if (!IsOver(agent->EndOfWay(0.8f))) return;
  Owner().SetLocalScale({});
  // The entry must go, as LoadGuest makes no new figure while one is listed. The places are not
  // released here, because the guest still needs the room and the slot overnight.
  if (GuestManager* manager = GuestManager::instance()) manager->RemoveGuestUnit(guestGUID);
  Destroy(&Owner());
}

void GuestUnit::GetUpBehaviour() {
  HOOK(&GuestUnit::GetUpBehaviour, this);
  guestStateJudge();
  Stand();
}

void GuestUnit::guestStateJudge() {
  HOOK(&GuestUnit::guestStateJudge, this);
  // From here on FollowTimetable goes by LeaveMotelTimes, and the next talk is a goodbye. This
  // also switches over a figure that was made before the check-out.
  guestWillLeave = true;
}

void GuestUnit::GetUpUpdate() {
  HOOK(&GuestUnit::GetUpUpdate, this);
  const GuestState next = Pastime(GuestState::FindingOwner);
  // Guests of mode Line now look for the avatar straight away. The others pass the time in the
  // yard until they have to leave the motel.
  if (LeaveRoomTimes() == 0 && next != GuestState::None) Next(next);
}

void GuestUnit::LeaveBehaviour() {
  HOOK(&GuestUnit::LeaveBehaviour, this);
  WalkTo(vehicles ? appearPoint : GuestFixedPoint::Current().P_GuestDestroyPos);
}

void GuestUnit::LeaveUpdate() {
  HOOK(&GuestUnit::LeaveUpdate, this);
  if (!IsOver(agent->EndOfWay(0.2f))) return;
  if (GuestManager* manager = GuestManager::instance()) {
    // The car may be missing from the list even for a guest with vehicles, so both are checked.
    if (const Ref<GuestCarUnit> car = manager->currentGuestCarUnit.Get(guestGUID); car && vehicles) car->CarLeave();
    manager->RemoveGuestUnit(guestGUID);
    // Gives slot, room and place to stand back to the pools, where a guest waiting in
    // updateGuestCar can get them at a later tick.
    manager->ReleaseAllPoint(guestGUID);
  }
  Destroy(&Owner());
}

TYPES(GuestUnit, GuestState);

}  // namespace game
