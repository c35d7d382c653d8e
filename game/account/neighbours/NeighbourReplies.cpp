// The servers' answers about the other players. The lines of the chat come as a push: see NetBehaviourChat.cpp.
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/RankInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/net/handlers/SharedReaders.h"

namespace game {

// Turns the servers' answers on chat channels, ranks and relief into changes of the model and
// messages to the windows. No handler touches a window itself. Where a window reads the model, the
// change comes before the message that makes it draw.
NET_HANDLER(JoinChannelCallback, StopWithTip) {
  Post(UIChat::OnJoin, reply);
}

NET_HANDLER(LeaveChannelCallback, StopWithTip) {
  Post(UIChat::OnLeave, reply);
}

NET_HANDLER(ChatCallback, StopWithTip) {}

NET_HANDLER(RankListResponse, StopWithTip) {
  Dictionary<std::string, RankNet> ranks;
  for (const RankNet& row : reply.Get<std::vector<RankNet>>("ranklist")) ranks.Set(row.userID, row);
  Post(UIRank::ShowRankList, ranks);
}

NET_HANDLER(SeekSalvationResponse, StopWithTip) {
  if (auto call = reply.Find<SalvationNet>("salvation")) model::Player().UpdateSalvation(*call);
  if (auto limit = reply.Find<HeroEatPillTimeLimitNet>("limit")) model::Player().UpdateSalvationTime(*limit);
  // SalvationBtnState reads the call and its time limit from the model, so both must be stored by
  // now.
  Post(ReliefPanel::InitButtonData);
  Post(UIMsgBoxTip::Show, TxTExtensions::txt(TxT::reliefPanel_showLog));
}

NET_HANDLER(HelpSalvationResponse, StopWithTip) {
  Post(UIMsgBoxTip::Show, TxTExtensions::txt(TxT::reliefPanel_Success));
  AnalysisResouce(reply);
  Post(ReliefPanel::UpdateList);
  // InitData compares the stock again, so it has to follow AnalysisResouce.
  Post(ReliefPanel::InitData);
}

NET_HANDLER(QuerySalvationResponse, StopWithTip) {
  Post(ReliefPanel::ShowList, reply.Get<std::vector<SalvationNet>>("salvations"));
}

}  // namespace game
