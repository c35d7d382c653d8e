// The three windows of each care building, under the names in the window list.
#include "game/facilities/care/CareMain_Ctrl.h"
#include "game/facilities/courses/Courses.h"
#include "game/facilities/strengthen/FacilityEnter_Ctrl.h"
#include "game/facilities/strengthen/FacilityStrengthen_Ctrl.h"
#include "game/framework/ui/kit/WayBack.h"

namespace game {

// CareEnter_Ctrl is the entry window of a care building, which also leads to the building's courses.
struct CareEnter_Ctrl : FacilityEnter_Ctrl {
  using FacilityEnter_Ctrl::FacilityEnter_Ctrl;
  FIELDS(CareEnter_Ctrl)

  void OnRegister() override {
    FacilityEnter_Ctrl::OnRegister();
    const CourseKind& courses = *CourseKind::At(model.facility.type);
    kit::Node(ViewComponent)["CoursesBtn"].Text(courses.name).OnClick([this, open = courses.show] {
      kit::LeadOn(*ViewComponent, [&] { MsgCenter::SendMsgEasy(open, BuildFunc::Make, model.Building()); });
    });
  }
};

FACILITY_WINDOW(TrainEnter, FacilityEnterView, CareEnter_Ctrl, Train_Model)
FACILITY_WINDOW(TrainMain, UIView, CareMain_Ctrl, Train_Model)
FACILITY_WINDOW(TrainStrengthne, FacilityStrengthenView, FacilityStrengthen_Ctrl, Train_Model)

FACILITY_WINDOW(TreatMentEnter, FacilityEnterView, CareEnter_Ctrl, TreatMent_Model)
FACILITY_WINDOW(TreatMentMain, UIView, CareMain_Ctrl, TreatMent_Model)
FACILITY_WINDOW(TreatMentStrengthen, FacilityStrengthenView, FacilityStrengthen_Ctrl, TreatMent_Model)

FACILITY_WINDOW(DeskEnter, FacilityEnterView, CareEnter_Ctrl, Desk_Model)
FACILITY_WINDOW(DeskMain, UIView, CareMain_Ctrl, Desk_Model)
FACILITY_WINDOW(DeskStrengthen, FacilityStrengthenView, FacilityStrengthen_Ctrl, Desk_Model)
LIVES(InTheMotel, TreatMentEnterPanel, TreatMentStrengthenPanel, TreatMentMainPanel, DeskEnterPanel, DeskMainPanel,
      DeskStrengthenPanel, TrainEnterPanel, TrainMainPanel, TrainStrengthenPanel);

}  // namespace game
