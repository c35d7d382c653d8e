/*
 * Keeps a record for guests on the server's list and moves it between waiting lists as the clock
 * passes the guest's times. Two flags in the player's data tell OnFrame to check guests out or to
 * compare the records with the list again. Timers of one second then go through the waiting lists
 * and make a car or a figure for whoever is due. The dictionaries of figures and cars are shared
 * with GuestUnit, which takes its own entry out and gives the guest's places back when it leaves.
 * The pools of places are filled in OnCreated, before OnStarted lists the first guests.
 */
#include "game/base/guests/GuestManager.h"

#include <numbers>

#include "engine/scene/Template.h"
#include "game/base/guests/GateCrossing.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/CenterTimer.h"
#include "game/framework/EasyParam.h"
#include "game/framework/MessageIds.h"
#include "game/framework/Resources.h"

namespace game {
namespace {

// The manager is stored here by OnCreated. Until then instance() gives null, so callers check the
// result, as GuestUnit does.
struct CurrentGuestManager {
  Ref<GuestManager> manager;
};

// Lists a figure or a car under its guest's guid. If the guid is taken, the only reaction is a
// warning that the dictionary already contains the key. LoadGuest looks for a listed figure first,
// so as not to get that far.
template <class Unit>
void ListUnit(Dictionary<std::string, Ref<Unit>>& units, const std::string& guid, Unit* unit) {
  if (!units.Add(guid, unit)) Log::Warning("字典中已包含该键，请检查!");
}

}  // namespace

GuestManager* GuestManager::instance() {
  return PerWorld<CurrentGuestManager>().manager.Get();
}

void GuestManager::OnCreated() {
  HOOK_OVER(&GuestManager::OnCreated, Component::OnCreated, this);
  PerWorld<CurrentGuestManager>().manager = this;
  InitialStackData();
  Owner().GetOrAdd<GuestDoor>();
}

void GuestManager::OnStarted() {
  HOOK_OVER(&GuestManager::OnStarted, Component::OnStarted, this);
  InitialGuestUpdateCenter();
  // The server's list already has the check-outs of a morning that came before this manager was made. If the flags
  // stayed set, the next frame would also check out the guests who arrive today.
  model::Player().getGuestDayPush = model::Player().getGuestNetPush = false;
  GuestRefreshFun();
}

void GuestManager::InitialGuestUpdateCenter() {
  HOOK(&GuestManager::InitialGuestUpdateCenter, this);
  CenterTimer::AttachTimerAction(TimerAction::OneSecond, Act<&GuestManager::GuestUpdateFun>(this));
}

void GuestManager::OnFrame() {
  PlayerInfo& player = model::Player();
  // Each flag is cleared as it is read, so one message is handled once. Check-outs come before the
  // refresh: if both flags are set in one frame, the guests who are new on the list are not in
  // guestInfo yet and keep their first night.
  if (std::exchange(player.getGuestDayPush, false)) {
    for (const Record& guest : guestInfo.Values()) CheckOut(guest);
  }
  if (std::exchange(player.getGuestNetPush, false)) GuestRefreshFun();
  // The flag is dropped even when no grid is active, so a scan that was asked for without a grid
  // is not made up for later.
  if (std::exchange(scanIsDue_, false) && NavGrid::Active()) NavGrid::Active()->Scan();
}

// Both timer actions point at this manager and would go on calling it after its end if they stayed
// attached. StartNextDayGuestRefresh may have detached itself already, when its list ran empty.
void GuestManager::OnDestroyed() {
  HOOK_OVER(&GuestManager::OnDestroyed, Component::OnDestroyed, this);
  CenterTimer::RemoveTimerAction(TimerAction::OneSecond, Act<&GuestManager::GuestUpdateFun>(this));
  CenterTimer::RemoveTimerAction(TimerAction::OneSecond, Act<&GuestManager::StartNextDayGuestRefresh>(this));
}

// A guest whose car has not arrived yet has slept elsewhere, and has no room to leave.
void GuestManager::CheckOut(Record guest) {
  guest->set_CheckOut(1);
  // A guest leaves updateNextDayGuest at the first check-out, so a repeated one stops here.
  // GuestRefreshFun depends on this, since it calls CheckOut again at each refresh for as long as
  // the server lists the guest with checkOut 1.
  if (!updateNextDayGuest.Remove(guest->guestGUID)) return;
  if (updateGuestCar.Remove(guest->guestGUID)) return ReleaseAllPoint(guest->guestGUID);
  tmpUpdateNextDayGuest.Set(guest->guestGUID, guest);
  CenterTimer::AttachTimerAction(TimerAction::OneSecond, Act<&GuestManager::StartNextDayGuestRefresh>(this));
}

// The guid is taken by value, because the caller passes the one inside the record that is being
// removed. The figure is destroyed at once, while the car is told to drive away.
void GuestManager::Forget(std::string guid) {
  if (const Ref<GuestUnit> figure = currentGuestUnit.Get(guid)) Destroy(&figure->Owner());
  if (const Ref<GuestCarUnit> car = currentGuestCarUnit.Get(guid)) car->CarLeave();
  // This has to come before the removals, as ReleaseAllPoint finds the record through guestInfo.
  ReleaseAllPoint(guid);
  for (Records* set : {&guestInfo, &updateGuestCar, &updateNextDayGuest, &tmpUpdateNextDayGuest, &updateGuest})
    set->Remove(guid);
}

void GuestManager::GuestRefreshFun() {
  HOOK(&GuestManager::GuestRefreshFun, this);
  const auto& listed = model::Player().guestInfos;
  for (const Record& guest : guestInfo.Values()) {
    // If the morning's message was lost, only the server's list says which guests have checked out.
    if (const auto told = listed.Get(guest->guestGUID); !told)
      Forget(guest->guestGUID);
    else if (told->checkOut == 1)
      CheckOut(guest);
  }
  for (const auto& [guid, told] : listed) {
    // A known guest keeps its record and places. A guest whose guestID has no GuestFix row is
    // passed over, because that row names the models to load.
    if (guestInfo.Find(guid) || !StaticData::Current().StaticFix<GuestFix>(told->guestID)) continue;
    // The record goes into guestInfo before its first state is set, since ReleaseAllPoint may be
    // called there and looks it up by guid.
    guestInfo.Add(guid, std::make_shared<GuestCommonInfo>(guid, told->guestID, told->checkOut));
    SetGuestFirstState(guestInfo.Get(guid));
  }
}

void GuestManager::SetGuestFirstState(std::shared_ptr<GuestCommonInfo> guest) {
  HOOK(&GuestManager::SetGuestFirstState, this, guest);
  if (guest->checkOut == 1 && GuestClock() >= guest->LeaveMotelTime()) return ReleaseAllPoint(guest->guestGUID);
  // Only a guest who has not checked out is entered here. That entry is what lets CheckOut pass
  // the guest on to the next morning.
  if (guest->checkOut == 0) updateNextDayGuest.Set(guest->guestGUID, guest);
  PlaceByTheClock(guest, false);
}

// PlaceByTheClock puts a guest who is listed for the first time where the timetable has the guest now.
void GuestManager::PlaceByTheClock(const Record& guest, bool allHaveCars) {
  if (guest->checkOut != 0 && guest->checkOut != 1) return Log::Warning("outCheck参数有误！");
  const bool leaving = guest->CheckOutBoolValue();
  const int now = GuestClock();
  if (leaving && now >= guest->LeaveMotelTime()) return;
  // A guest who is still on the road, or lacks a place, waits in updateGuestCar, and
  // GuestUpdateFun tries again every second.
  if (!leaving && (guest->GetCarState() == CarState::IsComing || !guest->HasAllPlaces()))
    return updateGuestCar.Set(guest->guestGUID, guest);
  if (!guest->HasAllPlaces()) return ReleaseAllPoint(guest->guestGUID);

  if (guest->Vehicles() || allHaveCars) PlaceCar(*guest);
  // Suppose a departing guest has LeaveRoomTime 100 and LeaveMotelTime 200. At 60 the guest is in
  // bed: the car may stand there, but the figure waits in updateGuest. At 150 the guest is shown
  // in the yard, and at 200 the check further up has already returned.
  if (leaving && now < guest->LeaveRoomTime()) return updateGuest.Set(guest->guestGUID, guest);
  // A guest who stays and is past GoSleepTime gets no figure now. GetUp makes one after the
  // check-out.
  if (leaving || now < guest->GoSleepTime()) ShowInTheYard(*guest);
}

void GuestManager::GuestUpdateFun() {
  HOOK(&GuestManager::GuestUpdateFun, this);
  // Nobody arrives at night or while another scene is open. The guests stay in their lists and are
  // dealt with at the first tick that passes this check.
  if (!IDExtensions::IsMainBuild(GameSceneID(LevelScene::id())) || IsGuestsNight()) return;
  for (const Record& guest : updateGuestCar.Values()) {
    if (GuestClock() < guest->BornTime()) continue;
    GiveUpClosedBay(*guest);  // the player may have built since the guest got it
    // A guest without a free slot or room waits down the road until one of yesterday's guests has left.
    guest->SetParkAndRoomAndStopPoint();
    if (!guest->HasAllPlaces()) continue;
    updateGuestCar.Remove(guest->guestGUID);
    // If the arrival time went by while the guest waited for places, the drive is skipped.
    // PlaceByTheClock cannot send the guest back to updateGuestCar, because the car is no longer
    // coming and the places are complete. Otherwise a guest with a slot starts with the car, and
    // one without starts on foot.
    if (guest->GetCarState() == CarState::Arrived)
      PlaceByTheClock(guest, false);
    else if (guest->parkingInfo)
      PlaceCar(*guest);
    else
      PlaceFigure(*guest, GuestFixedPoint::Current().P_GuestBornPos);
  }
  WakeDueGuests(updateGuest);
}

void GuestManager::StartNextDayGuestRefresh() {
  HOOK(&GuestManager::StartNextDayGuestRefresh, this);
  // CheckOut attaches this action when it is needed. It detaches itself at the first tick that
  // finds the list empty.
  if (tmpUpdateNextDayGuest.Size() == 0)
    return CenterTimer::RemoveTimerAction(TimerAction::OneSecond, Act<&GuestManager::StartNextDayGuestRefresh>(this));
  WakeDueGuests(tmpUpdateNextDayGuest);
}

// Serves both lists of sleepers. With LeaveRoomTime 100, a guest is passed over at 99 and woken at
// 100, or at the first tick after it.
void GuestManager::WakeDueGuests(Records& sleepers) {
  for (const Record& guest : sleepers.Values()) {
    if (GuestClock() < guest->LeaveRoomTime()) continue;
    sleepers.Remove(guest->guestGUID);
    GetUp(*guest);
  }
}

// A sleeping guest has no figure, but a guest who has been up all night has one.
void GuestManager::GetUp(const GuestCommonInfo& guest) {
  GuestUnit* figure = currentGuestUnit.Get(guest.guestGUID).Get();
  if (!figure) figure = PlaceFigure(guest, guest.roomPoint);
  if (figure) figure->ChangeState(GuestState::GetUp);
}

void GuestManager::ShowInTheYard(const GuestCommonInfo& guest) {
  GuestUnit* figure = PlaceFigure(guest, guest.roomPoint);
  if (!figure) return;
  // A guest of any other mode is left in the state the figure already has.
  if (guest.GuestMode() == GuestBehaviorMode::Inactive) figure->ChangeState(GuestState::FindingStopPos);
  if (guest.GuestMode() == GuestBehaviorMode::Active) figure->ChangeState(GuestState::Wandering);
}

// LoadGuest returns nothing, so the figure is read back from the dictionary. That may be an older
// figure which LoadGuest left alone, or null if the row or the model was not found.
GuestUnit* GuestManager::PlaceFigure(const GuestCommonInfo& guest, Vec3 position) {
  const ParkingInfo slot = guest.parkingInfo ? *guest.parkingInfo : ParkingInfo();
  LoadGuest(guest.guestID, position, guest.guestGUID, guest.CheckOutBoolValue(), slot.ParkPoint(), guest.roomPoint,
            guest.stopPoint, slot.ParkOrientation());
  return currentGuestUnit.Get(guest.guestGUID).Get();
}

void GuestManager::PlaceCar(const GuestCommonInfo& guest) {
  if (!guest.parkingInfo) return;
  // The same point serves as the place where the car is made and as the start of its drive. The
  // end is the guest's slot.
  const Vec3 start = GuestFixedPoint::Current().P_CarPath_A;
  LoadVehicles(guest.guestID, start, guest.GetCarState(), guest.inThePark, guest.parkingInfo->ParkOrientation(), start,
               guest.parkingInfo->ParkPoint(), guest.guestGUID, guest.checkOut, guest.roomPoint, guest.stopPoint);
}

void GuestManager::LoadGuest(int guestID, Vec3 position, const std::string& guid, bool checkOut, Vec3 parkPoint,
                             Vec3 roomPoint, Vec3 stopPoint, ParkDirection direction) {
  HOOK(&GuestManager::LoadGuest, this, guestID, position, guid, checkOut, parkPoint, roomPoint, stopPoint, direction);
  if (currentGuestUnit.Get(guid)) return;  // the guest got up while the guest's car was still parking
  Object* object = CreateGuest(guestID, position);
  if (!object) return;
  object->SetLocalScale(kFigureScale);
  GuestUnit& figure = object->Add<GuestUnit>();
  // The parameters must be in place before GuestUnit::OnStarted runs, because it looks up the row
  // by guestID and works out appearPoint from the slot.
  figure.InitialParameter(guid, guestID, checkOut, parkPoint, position, direction, roomPoint, stopPoint);
  LetThroughTheGate(*object);
  RegistGuestUnit(guid, &figure);
}

void GuestManager::LoadVehicles(int guestID, Vec3 position, CarState state, bool inThePark, ParkDirection direction,
                                Vec3 start, Vec3 end, const std::string& guid, int checkOut, Vec3 roomPoint,
                                Vec3 stopPoint) {
  HOOK(&GuestManager::LoadVehicles, this, guestID, position, state, inThePark, direction, start, end, guid, checkOut,
       roomPoint, stopPoint);
  Object* object = CreateVehicles(guestID, position);
  if (!object) return;
  GuestCarUnit& car = object->Add<GuestCarUnit>();
  car.InitialGuestCarUnit(state, inThePark, direction, start, end, guid, guestID, checkOut, roomPoint, stopPoint);
  LetThroughTheGate(*object);
  RegistCarUnit(guid, &car);
}

// Gives the car or figure a GateCrossing and enters it with the door, which OnCreated put on the
// manager's own object.
void GuestManager::LetThroughTheGate(Object& mover) {
  Owner().GetOrAdd<GuestDoor>().passers.push_back(&mover.Add<GateCrossing>());
}

Object* GuestManager::CreateSceneObject(const std::string& path, const std::string& name, Vec3 position) {
  using Form = Object*(const std::string&, const std::string&, Vec3);
  HOOK(script::overload<Form>(&GuestManager::CreateSceneObject), this, path, name, position);
  // Resources::Load takes the name first and the path second, the other way round from this
  // method.
  const Object* pattern = Resources::Load(name, path);
  return pattern ? &Copy(*pattern, position, Quat()) : nullptr;
}

Object* GuestManager::CreateGuest(int guestID, Vec3 position) {
  HOOK(script::overload<Object*(int, Vec3)>(&GuestManager::CreateGuest), this, guestID, position);
  const GuestFix* row = StaticData::Current().StaticFix<GuestFix>(guestID);
  return row ? CreateSceneObject(row->GuestPath, row->GuestName, position) : nullptr;
}

Object* GuestManager::CreateVehicles(int guestID, Vec3 position) {
  HOOK(&GuestManager::CreateVehicles, this, guestID, position);
  const GuestFix* row = StaticData::Current().StaticFix<GuestFix>(guestID);
  return row ? CreateSceneObject(row->VehiclesPath, row->VehiclesName, position) : nullptr;
}

void GuestManager::RegistGuestUnit(const std::string& guid, GuestUnit* figure) {
  HOOK(&GuestManager::RegistGuestUnit, this, guid, figure);
  ListUnit(currentGuestUnit, guid, figure);
}

void GuestManager::RegistCarUnit(const std::string& guid, GuestCarUnit* car) {
  HOOK(&GuestManager::RegistCarUnit, this, guid, car);
  ListUnit(currentGuestCarUnit, guid, car);
}

// Only the entry in the dictionary goes. Whoever calls this has to destroy the object, as
// GuestUnit does.
void GuestManager::RemoveGuestUnit(const std::string& guid) {
  HOOK(&GuestManager::RemoveGuestUnit, this, guid);
  currentGuestUnit.Remove(guid);
}

void GuestManager::RemoveCarUnit(const std::string& guid) {
  HOOK(&GuestManager::RemoveCarUnit, this, guid);
  currentGuestCarUnit.Remove(guid);
}

void GuestManager::RotateTarget(Object& turned, Vec3 point) {
  HOOK(script::overload<void(Object&, Vec3)>(&GuestManager::RotateTarget), turned, point);
  // Height is left out, so the object turns without tilting. If both stand on the same spot there
  // is no direction to look in, and the rotation stays as it is.
  if (const Vec3 way = (point - turned.Position()).Flat(); way != Vec3{}) turned.SetRotation(Quat::LookRotation(way));
}

void GuestManager::RotateTarget(Object& turned, Object& target) {
  HOOK(script::overload<void(Object&, Object&)>(&GuestManager::RotateTarget), turned, target);
  // 3 radians are about 171.9 degrees. At 60 frames a second that makes some 2.9 degrees a frame,
  // and a half turn takes a little over a second. It must be called every frame for the turn to be
  // completed.
  constexpr float kDegreesASecond = 3 * 180 / std::numbers::pi_v<float>;
  if (const Vec3 way = (target.Position() - turned.Position()).Flat(); way != Vec3{})
    turned.SetRotation(RotateTowards(turned.Rotation(), Quat::LookRotation(way), kDegreesASecond * Clock::Delta()));
}

// The variable is there so that the call runs while the program's globals are set up.
const bool kGuestManagerExposed = script::Expose<&GuestManager::instance>();
TYPES(GuestManager);

}  // namespace game
