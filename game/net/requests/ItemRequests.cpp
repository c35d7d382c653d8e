/*
 * Sends the workshops' orders and the requests that give things away. RepairToolShopRequest has a
 * written-out method because its list is filtered first.
 */
#include "game/net/requests/ItemRequests.h"

#include "game/Common.h"

namespace game {

bool RepairToolShopRequest::Request() const {
  HOOK(&RepairToolShopRequest::Request, this);
  // The filter works on a copy, since the method is const and the caller's list must stay whole.
  // Counts of 2, 0 and 1 leave two stacks; if nothing is chosen, the request still goes out with
  // an empty list.
  RepairToolShopRequest chosen = *this;
  std::erase_if(chosen.items, [](const ItemNet& stack) { return stack.count < 1; });
  return Send(chosen);
}

TYPES(RepairToolShopRequest);
REQUEST(Produce)
REQUEST(DeCompose)
REQUEST(Compose)
REQUEST(WeaponFatoryRequset)
REQUEST(Warehouse_DEL_Request)
REQUEST(Equipment_DEL_Request)

}  // namespace game
