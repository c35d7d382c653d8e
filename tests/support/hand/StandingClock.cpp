// StandingClock replaces the system's functions by which the libraries read the time and wait.
#include "tests/support/hand/StandingClock.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/syscall.h>
#include <sys/timerfd.h>
#include <time.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <system_error>
#include <thread>

namespace engine {
namespace {

constexpr int64_t kSecond = 1'000'000'000;

struct Time {
  std::atomic<int64_t> now;         // the time that all threads read
  std::atomic<int64_t> advancedAt;  // on the machine's clock
};

// The clock begins late enough for code that subtracts an hour.
Time ownTime{.now = 100'000 * kSecond, .advancedAt = 0};
std::atomic<Time*> time = &ownTime;

int64_t MachineTime() {
  timespec now;
  syscall(SYS_clock_gettime, CLOCK_MONOTONIC, &now);
  return now.tv_sec * kSecond + now.tv_nsec;
}

}  // namespace

void StandingClock::KeepIn(const std::filesystem::path& file) {
  const int descriptor = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  const bool isOpen = descriptor >= 0 && ftruncate(descriptor, sizeof(Time)) == 0;
  void* shared = isOpen ? mmap(nullptr, sizeof(Time), PROT_READ | PROT_WRITE, MAP_SHARED, descriptor, 0) : MAP_FAILED;
  if (shared == MAP_FAILED) throw std::system_error(errno, std::generic_category(), file.string());
  close(descriptor);
  auto* common = static_cast<Time*>(shared);
  for (int64_t unset = 0; !common->now.compare_exchange_strong(unset, ownTime.now) && unset == 0;) continue;
  time = common;
}

double StandingClock::Seconds() {
  return double(time.load()->now) / kSecond;
}

void StandingClock::Advance(double seconds) {
  const bool hasRested = IsResting();
  time.load()->advancedAt = MachineTime();
  if (hasRested) std::this_thread::sleep_for(2 * kRestingPause);  // until waiting threads look often again
  time.load()->now += int64_t(seconds * kSecond);
}

bool StandingClock::IsResting() {
  return MachineTime() - time.load()->advancedAt > kSecond / 5;
}

}  // namespace engine

extern "C" int clock_gettime(clockid_t clock, timespec* result) noexcept {
  if (clock != CLOCK_MONOTONIC) return int(syscall(SYS_clock_gettime, clock, result));
  const int64_t now = engine::time.load()->now;
  *result = {now / engine::kSecond, now % engine::kSecond};
  return 0;
}

// Every timer is shortened, because the clock may be advanced at any moment and the waiting thread must then look at it
// again. While the clock rests, the pauses are longer, since many games can stand open side by side.
extern "C" int timerfd_settime(int timer, int flags, const itimerspec* wanted, itimerspec* before) noexcept {
  using engine::StandingClock;
  const std::chrono::nanoseconds pause =
      StandingClock::IsResting() ? StandingClock::kRestingPause : std::chrono::milliseconds(1);
  itimerspec soon = *wanted;
  if (!(flags & TFD_TIMER_ABSTIME) && (soon.it_value.tv_sec > 0 || soon.it_value.tv_nsec > pause.count()))
    soon.it_value = {0, pause.count()};
  return int(syscall(SYS_timerfd_settime, timer, flags, &soon, before));
}
