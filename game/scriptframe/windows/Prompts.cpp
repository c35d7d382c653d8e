/*
 * Opens the notice window with built-in texts for the steps of an update. Both entry points go
 * through Open, which picks the language and fills in the size. Tip then waits for the player's
 * response, while Download returns at once and leaves the answer to the action it was given.
 */
#include "game/scriptframe/windows/Prompts.h"

#include "engine/core/Strings.h"
#include "game/scriptframe/ui/UIManager.h"
#include "game/scriptframe/windows/ProgressView.h"
#include "game/scriptframe/windows/UINoticeTip.h"

namespace game::scriptframe {
namespace {

constexpr const char* kWindow = "UINoticeTip";

struct Wording {
  const char* title = "";
  const char* text = "";
  const char* button = "";
};

struct Prompt {
  Wording english{};
  Wording chinese{};
};

// Tip's number is the index into this table, so the order of the entries is part of its interface.
constexpr Prompt kTips[] = {
    {{"Downloading", "Need to update", "OK"}, {"游戏下载", "需要下载新的游戏版本！", "确定"}},
    {{"Network Error", "Failed to detect update, please confirm that the network is connected", "Retry"},
     {"网络错误", "检测更新失败，请确认网络已经连接！", "重试"}},
    {{"Update Prompt", "The size of this update is about {0}", "OK"},
     {"更新提示", "本次更新需要消耗{0}流量！", "确定"}},
    {{"Network Error", "Update failed, please make sure the network is connected!", "Retry"},
     {"网络错误", "游戏更新失败，请确认网络已经连接！", "重试"}},
    {{"Game Download", "Continue downloading?Wifi Unavailable,need traffic", "OK"},
     {"游戏下载", "当前为非Wifi网络环境，下载需要消耗手机流量，继续下载？", "确定"}},
    {{"Update Refused", "The update is damaged. You can go on playing this version.", "OK"},
     {"更新未安装", "更新文件已损坏，你可以继续使用当前版本。", "确定"}},
    {{"No Room", "The disk has no room for the update. You can go on playing this version.", "OK"},
     {"空间不足", "磁盘空间不足，无法更新。你可以继续使用当前版本。", "确定"}},
    {{"Update Not Saved", "The update could not be saved. You can go on playing without it.", "OK"},
     {"更新未保存", "更新无法保存，你可以不更新，继续游戏。", "确定"}},
};
constexpr Prompt kDownloaded{{"Download Finished", "Download Finished.Setup?", "Setup"},
                             {"下载完毕", "游戏下载完毕，确认安装？", "安装"}};
constexpr Prompt kDownloadFailed{{"Download failed", "Download failed", "Retry"},
                                 {"下载失败", "游戏下载失败！", "重试"}};

void Open(const Prompt& prompt, const std::string& size, Action<> act) {
  const Wording& words = SpeaksEnglish() ? prompt.english : prompt.chinese;
  // In the third tip, a size of "12 MB" replaces "{0}"; texts without that mark stay as they are.
  UIManager::Instance().OpenWindow(kWindow, {words.title, ReplaceAll(words.text, "{0}", size), words.button, act});
}

}  // namespace

Routine Prompts::Tip(int tips, std::string str) {
  // The cast turns a negative number into a huge one, so a single test covers both ends: 0 to 7
  // open a tip, while -1 and 8 open none.
  if (size_t(tips) < std::size(kTips)) Open(kTips[tips], str, nullptr);
  AWAIT(UIManager::Instance().WaitForViewCreated(kWindow));
  // Looked up only after the wait, and tested because the window may be gone by then; in that case
  // the routine just ends.
  if (const UIWindow* window = UIManager::Instance().GetWindow(kWindow, true))
    AWAIT(dynamic_cast<UINoticeTipModel&>(*window->Model).WaitForResponse());
}

void Prompts::Download(bool success, Action<> act) {
  Open(success ? kDownloaded : kDownloadFailed, {}, std::move(act));
}

}  // namespace game::scriptframe
