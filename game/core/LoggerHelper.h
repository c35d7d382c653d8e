// LoggerHelper calls Logger::CheckReportError once a second, and brings log lines of other threads to the main thread.
#pragma once

#include <string>
#include <vector>

#include "game/core/Singleton.h"

namespace game::scriptframe {

class LoggerHelper : public MonoSingleton<LoggerHelper> {
 public:
  enum class LOG_TYPE { LOG, LOG_ERR };
  struct log_info {
    LOG_TYPE type = LOG_TYPE::LOG;
    std::string msg{};
  };
  FIELDS(LoggerHelper)

  // LogToMainThread may be called from any thread. It is static, because only the main thread can make the instance.
  static void LogToMainThread(LOG_TYPE type, std::string msg);

  void CheckReport();
  void Dispose() override;
  void OnFrame() override;
  void OnDestroyed() override { Dispose(); }

 protected:
  void Init() override;

 private:
  std::vector<log_info> frontList_;
};

ENUM(LoggerHelper::LOG_TYPE, LOG, LOG_ERR)

}  // namespace game::scriptframe
