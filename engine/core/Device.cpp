#include "engine/core/Device.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>
#include <sys/utsname.h>

#include <vector>

#include "engine/core/Bytes.h"
#include "engine/core/PerWorld.h"
#include "engine/core/Preferences.h"

namespace engine {
namespace {

constexpr std::string_view kIdKey = "device_id";

struct DeviceState {
  int width = 1920;
  int height = 1080;
  bool onWifi = true;
  Action<const std::string&> opener;
};

// FillThreadCache makes the memory that the allocator reports comparable. The allocator keeps up to seven freed pieces
// of each small size for the thread and counts them as taken; with all seven there, that is always the same amount. It
// may hand out a piece of the next larger size, which does not count, because it goes back to where that size is kept.
void FillThreadCache() {
  constexpr size_t kLeast = 24, kLargest = 1032, kStep = 16, kKept = 7, kMostTries = 1000;
  std::vector<void*> pieces;
  pieces.reserve(kMostTries);
  for (size_t size = kLeast; size <= kLargest; size += kStep) {
    for (size_t fitting = 0; fitting < kKept && pieces.size() < kMostTries;) {
      pieces.push_back(::operator new(size));
      fitting += malloc_usable_size(pieces.back()) == size;
    }
    for (void* piece : pieces) ::operator delete(piece);
    pieces.clear();
  }
}

}  // namespace

std::string Device::Model() {
  utsname system{};
  uname(&system);
  return std::string(system.sysname) + " " + system.machine;
}

std::string Device::Platform() {
  utsname system{};
  uname(&system);
  return system.sysname;
}

std::string Device::LocalAddress() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return "";
  const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(all, freeifaddrs);
  for (const ifaddrs* each = all; each; each = each->ifa_next) {
    const bool isOutside = (each->ifa_flags & IFF_UP) && !(each->ifa_flags & IFF_LOOPBACK);
    if (!isOutside || !each->ifa_addr || each->ifa_addr->sa_family != AF_INET) continue;
    char text[INET_ADDRSTRLEN]{};
    inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(each->ifa_addr)->sin_addr, text, sizeof(text));
    return text;
  }
  return "";
}

std::string Device::Id() {
  if (!Preferences::Has(kIdKey)) {
    Preferences::SetText(kIdKey, ToHex(SecureRandomBytes(16)));
    Preferences::Flush();
  }
  return Preferences::GetText(kIdKey);
}

size_t Device::AllocatedMemory() {
  FillThreadCache();
  const struct mallinfo2 heap = mallinfo2();
  return heap.uordblks + heap.hblkhd;
}

int Device::ScreenWidth() {
  return PerWorld<DeviceState>().width;
}

int Device::ScreenHeight() {
  return PerWorld<DeviceState>().height;
}

void Device::SetScreenSize(int width, int height) {
  PerWorld<DeviceState>().width = width;
  PerWorld<DeviceState>().height = height;
}

bool Device::IsOnWifi() {
  return PerWorld<DeviceState>().onWifi;
}

void Device::SetOnWifi(bool onWifi) {
  PerWorld<DeviceState>().onWifi = onWifi;
}

bool Device::OpenAddress(std::string_view address) {
  if (!address.starts_with("https://")) return false;
  PerWorld<DeviceState>().opener(std::string(address));
  return true;
}

void Device::SetAddressOpener(Action<const std::string&> opener) {
  PerWorld<DeviceState>().opener = std::move(opener);
}

}  // namespace engine
