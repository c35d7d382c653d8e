#include "services/accounts/Account.h"

#include "services/Answer.h"

namespace services {
namespace {

// The kinds of the jobs that accounts had before there were timers.
enum class FormerKind { Construction = 1, DoorSkill = 4, QuickRepair = 5, Agent = 25 };
ENUM(FormerKind, Construction, DoorSkill, QuickRepair, Agent)

struct FormerJob {
  static constexpr int kPaused = 3;

  FormerKind kind{};
  int buildLeftTime = 0, status = 0, gain = 0;
  FIELDS(FormerJob, kind, buildLeftTime, status, gain)
};

void ReadFormerJobs(const json::value* records, std::vector<Timer>& timers) {
  if (!records) return;
  for (json::value record : records->as_array()) {
    const auto job = FromJson<FormerJob>(record);
    record.as_object()["kind"] = engine::EnumName(job.kind);
    Timer& timer = timers.emplace_back(FromJson<Timer>(record));
    timer.leftTime = job.buildLeftTime;
    timer.paused = job.status == FormerJob::kPaused;
    timer.Carry(job.gain);
  }
}

}  // namespace

json::value WriteAccount(const Account& account) {
  json::value record = WriteBriefly(engine::TypeOf<Account>(), &account);
  record.as_object()["states"] = account.states.Write();
  return record;
}

Account ReadAccount(json::value record) {
  json::object& keys = record.as_object();
  auto account = FromJson<Account>(record);
  if (account.userID.empty() || account.name.empty()) throw std::runtime_error("an account without id or name");
  ReadFormerJobs(keys.if_contains("jobs"), account.timers);
  ReadFormerJobs(keys.if_contains("endedJobs"), account.endedTimers);
  if (json::value* states = keys.if_contains("states")) account.states = States(std::move(states->as_object()));
  return account;
}

}  // namespace services
