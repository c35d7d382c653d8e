/*
 * Measures named sections by real time and by the change in allocated memory, and appends a CSV
 * line for each one that ends. The static methods reach the component made by CreateHook through
 * Recorder, and do nothing without it. Begin stores a starting point under the name, End turns it
 * into a line, and the waiting lines are written each frame and once more on destruction.
 */
#include "game/debug/probes/HookUtils.h"

#include "engine/core/Device.h"
#include "game/core/LocalTime.h"

namespace game {

void HookUtils::InternalBehaviour::OnCreated() {
  // The name is chosen once, so all the lines of a recorder go to the same file.
  file_ = Files::Persistent() / fmt::format("hook_{}.csv", LocalTimeText("%Y%m%d%H%M%S"));
  m_WriteTxt.push_back("method,time,memory");
}

void HookUtils::InternalBehaviour::Begin(const std::string& name) {
  HOOK(&HookUtils::InternalBehaviour::Begin, this, name);
  if (!m_logDict.Contains(name)) m_logDict.Add(name, {float(Clock::RealTime()), int64_t(Device::AllocatedMemory())});
}

void HookUtils::InternalBehaviour::End(const std::string& name) {
  HOOK(&HookUtils::InternalBehaviour::End, this, name);
  // Both values are read before the lookup and the formatting, so that these do not count towards
  // the section.
  const auto now = float(Clock::RealTime());
  const auto memory = int64_t(Device::AllocatedMemory());
  const InternalStruct* begun = m_logDict.Find(name);
  if (!begun) return;
  m_WriteTxt.push_back(fmt::format("{},{:.6f},{}", name, now - begun->time, memory - begun->memory));
  m_logDict.Remove(name);
}

void HookUtils::InternalBehaviour::Write() {
  HOOK(&HookUtils::InternalBehaviour::Write, this);
  if (m_WriteTxt.empty()) return;
  std::string lines;
  for (const std::string& line : std::exchange(m_WriteTxt, {})) lines += line + "\n";
  Files::Append(file_, lines);
}

HookUtils::InternalBehaviour* HookUtils::Recorder() {
  HookUtils* probe = PerWorldIfMade<HookUtils>();
  // mainThread_ is the thread that constructed the HookUtils. The dictionary and the list have no
  // lock, so other threads must not reach them.
  return probe && probe->mainThread_ == std::this_thread::get_id() ? probe->mono.Get() : nullptr;
}

void HookUtils::CreateHook() {
  HOOK(&HookUtils::CreateHook);
  auto& probe = PerWorld<HookUtils>();
  if (!probe.hook) {
    probe.hook = &Object::Create("#Hook#");
    probe.hook->KeepAcrossScenes();
  }
  // A repeated call keeps the present recorder and its open sections.
  probe.mono = &probe.hook->GetOrAdd<InternalBehaviour>();
}

void HookUtils::DropHook() {
  HOOK(&HookUtils::DropHook);
  // The object stays for the next CreateHook. Sections that are still open leave no line.
  if (InternalBehaviour* recorder = Recorder()) DestroyNow(recorder);
}

void HookUtils::Begin(const std::string& name) {
  HOOK(&HookUtils::Begin, name);
  if (InternalBehaviour* recorder = Recorder()) recorder->Begin(name);
}

void HookUtils::End(const std::string& name) {
  HOOK(&HookUtils::End, name);
  if (InternalBehaviour* recorder = Recorder()) recorder->End(name);
}

TYPES(HookUtils, HookAttribute);
LIVE_FIELDS(HookUtils::InternalBehaviour, m_logDict);

}  // namespace game
