// The channel table lists every channel, by the name in the package's "channel_name.bytes".
#include "game/update/channels/StoreChannels.h"

namespace game {
namespace {

using enum ChannelRow::Platform;

// Each instantiation has the same signature, so the table can hold makers of different classes as
// plain function pointers. T needs a constructor that takes a ChannelRow.
template <class T>
std::unique_ptr<BaseChannel> Make(const ChannelRow& row) {
  return std::make_unique<T>(row);
}

// A row that names no maker gets a plain BaseChannel.
struct Line {
  ChannelRow row{};
  std::unique_ptr<BaseChannel> (*make)(const ChannelRow&) = Make<BaseChannel>;
};

constexpr char kTestProgram[] = "kestrelkit_test_{0}/kestrelkit_test.exe";

// The values are matched to ChannelRow by position. The first five are all strings, so the
// compiler would not notice two of them swapped. Test_Android has Sdk, not Installer: it starts
// the SDK, but its downloads and installations fail at once.
constexpr Line kChannels[] = {
    {{"Test_Android", "com.corlin.kestrelkit", "corlin", "kestrelkit", "kestrelkit_test_{0}.apk", true, Sdk}},
    {{"Test_Windows", "", "corlin", "kestrelkit", kTestProgram, true, None, "TestChannel_Windows"}},
    {{"Test_IOS", "", "corlin", "kestrelkit", kTestProgram, true, None, "TestChannel_IOS"}},
    {{"Dev_Android", "com.brevane.marrowick.dev", "Brevane", "Fenmarch", "Fenmarch_v{0}.apk", false, Installer},
     Make<Channel_Dev_Android>},
    {{"Dev_Windows", "com.brevane.marrowick", "Brevane", "Fenmarch", "Fenmarch_v{0}/Fenmarch.exe", true, None,
      "Dev_Windows"}},
    {{"WeChat_Android", "com.brevane.marrowick", "Brevane", "Fenmarch", "Fenmarch_v{0}.apk", false, Installer},
     Make<Channel_WeChat_Android>},
    {{"Google_Android", "com.tarnwinter.game", "Brevane", "Tarnwinter", "Tarnwinter_v{0}.apk", false, Installer},
     Make<Channel_Google_Android>},
    {{"Google_Pay_Android", "com.tarnwinter.game.pay", "Brevane", "Tarnwinter", "Tarnwinter_v{0}.apk", false,
      Installer},
     Make<Channel_Google_Pay_Android>},
};

}  // namespace

std::unique_ptr<BaseChannel> MakeChannel(const std::string& name) {
  for (const Line& line : kChannels) {
    // The first match wins, so a second row with the same key would never be reached.
    if (name == line.row.key) return line.make(line.row);
  }
  return nullptr;
}

}  // namespace game
