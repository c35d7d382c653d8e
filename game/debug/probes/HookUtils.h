// HookUtils tells scripts how long a part of the game takes, and how much memory it keeps.
//   HookUtils.CreateHook()   HookUtils.Begin("dawn")   …   HookUtils.End("dawn")   HookUtils.DropHook()
// Every section that has ended is a line of hook_<time>.csv in the persistent folder.
#pragma once

#include <thread>

#include "engine/core/Files.h"
#include "game/Common.h"

namespace game {

class HookUtils : public Hookable {
 public:
  // InternalBehaviour is the recorder. Its object outlives scenes.
  class InternalBehaviour : public Component {
   public:
    struct InternalStruct {
      float time = 0;  // real seconds
      int64_t memory = 0;
      FIELDS(InternalStruct, time, memory)
    };

    Dictionary<std::string, InternalStruct> m_logDict;  // the sections that have begun
    std::vector<std::string> m_WriteTxt;                // lines that are still to be written
    FIELDS(InternalBehaviour, m_WriteTxt)

    void Begin(const std::string& name);
    void End(const std::string& name);

    void OnCreated() override;
    void OnFrame() override { Write(); }
    void OnDestroyed() override { Write(); }

   private:
    void Write();

    Files::Path file_;
  };

  Ref<Object> hook;
  Ref<InternalBehaviour> mono;
  FIELDS(HookUtils, hook, mono)

  static void CreateHook();
  static void DropHook();
  static void Begin(const std::string& name);  // does nothing if the section has already begun
  static void End(const std::string& name);

 private:
  static InternalBehaviour* Recorder();  // null on any other thread than the main one

  std::thread::id mainThread_ = std::this_thread::get_id();
};

// HookAttribute marks a method for the probe. Nothing reads the mark.
struct HookAttribute {
  uint8_t index = 0;
  FIELDS(HookAttribute, index)
};

}  // namespace game
