// GuestManager turns the server's list of guests into cars and figures, by the clock of the day. It hands out slots,
// rooms and places to stand, and makes each car and figure at its time; from then on they run by themselves.
#pragma once

#include "game/base/guests/GuestCarUnit.h"
#include "game/base/guests/GuestUnit.h"

namespace game {

class GuestManager : public Component {
 public:
  using Records = Dictionary<std::string, std::shared_ptr<GuestCommonInfo>>;
  using Slots = std::vector<std::shared_ptr<ParkingInfo>>;
  static constexpr Vec3 kFigureScale{1.1f, 1.1f, 1.1f};

  // The free places. The last one of each list is handed out first.
  std::vector<Vec3> roomPointStack, stopPointStack;
  Slots parkingInfoStack, outParkingInfoStack;

  Dictionary<std::string, Ref<GuestUnit>> currentGuestUnit;
  Dictionary<std::string, Ref<GuestCarUnit>> currentGuestCarUnit;
  int currentGuestAmount = 0;
  Records beforeGuest, afterGuest;  // used by GuestRefreshCtrl and GuestUpdateCenter only

  Records guestInfo;              // all guests of the server's list
  Records updateGuestCar;         // on their way to the motel
  Records updateNextDayGuest;     // here for the night
  Records tmpUpdateNextDayGuest;  // went to bed before the player's eyes, and have yet to get up
  Records updateGuest;            // were in bed when first listed, and have yet to get up
  FIELDS(GuestManager, roomPointStack, stopPointStack, parkingInfoStack, outParkingInfoStack, currentGuestUnit,
         currentGuestCarUnit, currentGuestAmount, beforeGuest, afterGuest, guestInfo, updateGuestCar,
         updateNextDayGuest, tmpUpdateNextDayGuest, updateGuest)

  static GuestManager* instance();

  void LoadGuest(int guestID, Vec3 position, const std::string& guid, bool checkOut, Vec3 parkPoint, Vec3 roomPoint,
                 Vec3 stopPoint, ParkDirection direction);
  void LoadVehicles(int guestID, Vec3 position, CarState state, bool inThePark, ParkDirection direction, Vec3 start,
                    Vec3 end, const std::string& guid, int checkOut, Vec3 roomPoint, Vec3 stopPoint);
  void RegistGuestUnit(const std::string& guid, GuestUnit* figure);
  void RegistCarUnit(const std::string& guid, GuestCarUnit* car);
  void RemoveGuestUnit(const std::string& guid);
  void RemoveCarUnit(const std::string& guid);
  // ObstaclesChanged is called when a car has parked or left. However many have, the walking grid is scanned once in
  // the next frame.
  void ObstaclesChanged() { scanIsDue_ = true; }

  // RotateTarget turns towards a point at once, and towards an object by 3 radians a second.
  static void RotateTarget(Object& turned, Vec3 point);
  static void RotateTarget(Object& turned, Object& target);

  // The pools of places, in GuestPlaces.cpp.
  void InitialStackData();
  void PushStackData(std::vector<Vec3>& stack, const std::vector<Vec3>& places);
  void PushStackData(Slots& stack, const Slots& places);
  bool GetParkingInfo(std::shared_ptr<ParkingInfo>& slot, bool& inThePark);
  bool GetParkingInfo(Vec3& point, ParkDirection& direction, bool& inThePark);
  void ReleaseParkingInfo(std::shared_ptr<ParkingInfo> slot, bool inThePark);
  bool GetRoomPoint(Vec3& point);
  bool GetStopPoint(Vec3& point);
  void ReleaseRoomPoint(Vec3 point);
  void ReleaseStopPoint(Vec3 point);
  void ReleaseAllPoint(const std::string& guid);
  bool GetParkPoint(Vec3& point, bool& inThePark);
  void ReleaseParkPoint(Vec3 point, bool inThePark);

  // For scripts, in GuestScripted.cpp.
  Object* CreateSceneObject(const std::string& path, const std::string& name, Object& place);
  Object* CreateGuest(const std::string& path, const std::string& name, Object& place);
  Object* CreateGuest(int guestID, GuestBehaviorMode mode);
  Object* CreateGuest(int guestID, GuestBehaviorMode mode, Object& bornPoint, float getUpTime);
  Object* CreateCar(Object& bornPoint);
  Object* CreateCar(Object& bornPoint, bool inThePark);
  void AwakeAllGuest();
  void SetTestGuestInfo();
  void GuestFirstStateFun();
  void GuestRefreshCtrl();
  void GuestRefreshCtrl(bool);
  void GuestUpdateCenter();

  void OnCreated() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDestroyed() override;

 private:
  using Record = std::shared_ptr<GuestCommonInfo>;

  void InitialGuestUpdateCenter();
  void GuestRefreshFun();
  void SetGuestFirstState(std::shared_ptr<GuestCommonInfo> guest);
  void GuestUpdateFun();
  void StartNextDayGuestRefresh();
  Object* CreateSceneObject(const std::string& path, const std::string& name, Vec3 position);
  Object* CreateGuest(int guestID, Vec3 position);
  Object* CreateVehicles(int guestID, Vec3 position);

  void CheckOut(Record guest);
  void Forget(std::string guid);
  void PlaceByTheClock(const Record& guest, bool allHaveCars);
  void PlaceCar(const GuestCommonInfo& guest);
  GuestUnit* PlaceFigure(const GuestCommonInfo& guest, Vec3 position);
  void ShowInTheYard(const GuestCommonInfo& guest);
  void GetUp(const GuestCommonInfo& guest);
  void WakeDueGuests(Records& sleepers);
  void GiveUpClosedBay(GuestCommonInfo& guest);
  void LetThroughTheGate(Object& mover);

  bool scanIsDue_ = false;
};

}  // namespace game
