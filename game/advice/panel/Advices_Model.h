// Advices_Model knows what the advisers say at the moment: at most two pieces of advice, each from a free hero or from
// the avatar. It outlives the motel's scene, and so does its black list of advice that the player does not want to see.
#pragma once

#include "game/advice/BuildAdviceService.h"
#include "game/framework/ui/UIView.h"

namespace game {

enum class AdvicesRole { None, Role_1001 = 1001, Role_1002, Role_1003, Role_1004, OldMan };
ENUM(AdvicesRole, None, Role_1001, Role_1002, Role_1003, Role_1004, OldMan)

// The two faces on the panel, by their names in its template.
enum class RoleBtn { None, RoleHeadIcon_I, RoleHeadIcon_II };
ENUM(RoleBtn, None, RoleHeadIcon_I, RoleHeadIcon_II)

// AdvicesRecord is for scripts.
struct AdvicesRecord {
  int advicesID = 0, type = 0, priority = 0;
  AdvicesRole role{};
  RoleBtn btn{};
  FIELDS(AdvicesRecord, advicesID, type, priority, role, btn)
};

struct AdviceTypes {
  static constexpr int kGeneral = 1, kOfOneHero = 2, kOldMans = 3;
};

class Advices_Model : public UIModel {
 public:
  using RowsById = Dictionary<int, std::shared_ptr<AdviceFix>>;

  std::shared_ptr<BuildAdviceService> adviceService;
  int appearTime = 0, adviceRefreshTime = 0, blackListClearTime = 0;  // seconds
  int maxAdviceCount = 2;
  RowsById adviceInfoByPriority;
  // In each list, the adviser who has been free for longest is the first.
  std::vector<AdvicesRole> freeRole, busyRole, allRole;
  std::vector<int> blackList;
  // roleAdvices has the current advice of each adviser. A new entry takes the place in the dictionary that was left
  // last, and so the same face on the panel.
  Dictionary<AdvicesRole, int> roleAdvices;
  Dictionary<RoleBtn, AdvicesRole> btnRole;
  std::vector<AdvicesRole> tempRoleList;
  Dictionary<int, AdvicesRecord> record;
  FIELDS(Advices_Model, appearTime, adviceRefreshTime, blackListClearTime, maxAdviceCount, freeRole, busyRole, allRole,
         blackList, roleAdvices, btnRole, tempRoleList, record)

  static RowsById ByPriority();
  static const AdviceFix* Row(int id);

  void OnRegister() override;
  void OnRemove() override;
  void InitialData();

  // GetAdvicesByPriority finds the next advice and its adviser. It returns false if there is none.
  bool GetAdvicesByPriority(AdvicesRole& role, int& id);
  bool GetFreeAndAttributeRole(int attributeType, AdvicesRole& role);
  bool GetFreeRole(AdvicesRole& role);
  void UpdateRoleState();
  bool JudgeCurrRoleAdvice(int id, AdvicesRole role);

  // A condition that cannot be judged does not hold.
  bool AcvanceCheck(int id);
  bool AcvanceCheck(int id, int heroId);

  void EnterBlackList(int id);
  void ClearBlackList();

  // Withdraw ends an advice that may come back: then it comes from the same adviser, if that one is free.
  void Withdraw(AdvicesRole role);
  void WithdrawAll();
  void BeginDay();  // drops all advice, and forgets who gave it and what was read

  // Advice that has been read is news again once it has been away for as long as a refused one.
  void NoteRead(int id);
  bool IsRead(int id) const;

 private:
  // Speaker is the adviser who gave an advice last, and when that ended.
  struct Speaker {
    AdvicesRole role{};
    float until = 0;
  };

  bool Gives(const AdviceFix& advice, AdvicesRole& role);
  bool WasJustGiven(int id) const;
  bool IsFreeToAdvise(AdvicesRole hero) const;
  bool HasAdvice(AdvicesRole role) const { return roleAdvices.Contains(role); }
  bool IsOnButton(AdvicesRole role) const;

  Dictionary<int, Speaker> speakers_;  // by the advice's id
  std::vector<int> read_;
  std::vector<std::pair<int, int>> reported_;  // pairs of hero and advice that could not be judged
};

}  // namespace game
