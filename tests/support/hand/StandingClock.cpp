// Takes the place of the system's functions by which the libraries tell the time and wait for it.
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

namespace engine {
namespace {

constexpr int64_t kSecond = 1'000'000'000;

// It begins late enough for whoever subtracts an hour.
std::atomic<int64_t> ownTime = 100'000 * kSecond;
std::atomic<std::atomic<int64_t>*> time = &ownTime;

}  // namespace

void StandingClock::KeepIn(const std::filesystem::path& file) {
  const int descriptor = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  const bool isOpen = descriptor >= 0 && ftruncate(descriptor, sizeof ownTime) == 0;
  void* shared = isOpen ? mmap(nullptr, sizeof ownTime, PROT_READ | PROT_WRITE, MAP_SHARED, descriptor, 0) : MAP_FAILED;
  if (shared == MAP_FAILED) throw std::system_error(errno, std::generic_category(), file.string());
  close(descriptor);
  auto* common = static_cast<std::atomic<int64_t>*>(shared);
  for (int64_t unset = 0; !common->compare_exchange_strong(unset, ownTime) && unset == 0;) continue;
  time = common;
}

double StandingClock::Seconds() {
  return double(time.load()->load()) / kSecond;
}

void StandingClock::Advance(double seconds) {
  *time.load() += int64_t(seconds * kSecond);
}

}  // namespace engine

extern "C" int clock_gettime(clockid_t clock, timespec* result) noexcept {
  if (clock != CLOCK_MONOTONIC) return int(syscall(SYS_clock_gettime, clock, result));
  const int64_t now = *engine::time.load();
  *result = {now / engine::kSecond, now % engine::kSecond};
  return 0;
}

// Whoever waits asks the clock again soon, as it may have been advanced by then.
extern "C" int timerfd_settime(int timer, int flags, const itimerspec* wanted, itimerspec* before) noexcept {
  constexpr long kSoon = engine::kSecond / 1000;
  itimerspec soon = *wanted;
  if (!(flags & TFD_TIMER_ABSTIME) && (soon.it_value.tv_sec > 0 || soon.it_value.tv_nsec > kSoon))
    soon.it_value = {0, kSoon};
  return int(syscall(SYS_timerfd_settime, timer, flags, &soon, before));
}
