/*
 * Builds the byte form of a match's frames and writes out the stretch that one player still lacks.
 * Entries are encoded once, when they are added, so Write only copies bytes and puts a header
 * before each frame. A frame's count must grow with its bytes, because the reader finds the end of
 * a frame by it.
 */
#include "services/relay/FrameLog.h"

#include <algorithm>

#include "engine/core/Bytes.h"

namespace services {

using engine::AppendUint32;

void FrameEntries::AddCommand(int actorNr, std::string_view command) {
  ++count;
  AppendUint32(bytes, uint32_t(actorNr));
  AppendUint32(bytes, uint32_t(command.size()));
  bytes += command;
}

void FrameEntries::AddSystem(SystemInput type, const std::vector<int>& values) {
  ++count;
  // The length covers the count of values as well as the values: two values make 12 bytes.
  const auto sizeOfData = uint32_t(4 * (values.size() + 1));
  for (const uint32_t number : {0u, 0u, uint32_t(type), sizeOfData, uint32_t(values.size())})
    AppendUint32(bytes, number);
  for (const int value : values) AppendUint32(bytes, uint32_t(value));
}

void FrameLog::ForgetUpTo(int frame) {
  // The number moves on with each frame removed, so that a frame's index stays its number minus
  // first_. An empty log ends the loop, so first_ never passes the next frame to be added.
  for (; first_ <= frame && !frames_.empty(); ++first_) frames_.pop_front();
}

int FrameLog::Write(int behind, int most, const Asides& asides, std::string& list) const {
  // With frames 5 to 9 kept, behind 6 and most 2, this writes 7 and 8 and returns 8. With behind 9
  // it writes a count of 0 and returns 9.
  const int from = std::max(behind + 1, first_), to = std::min(Last(), from + most - 1);
  AppendUint32(list, uint32_t(std::max(to - from + 1, 0)));
  for (int number = from; number <= to; ++number) {
    const FrameEntries& frame = frames_[size_t(number - first_)];
    const auto aside = asides.find(number);
    const bool hasAside = aside != asides.end();
    AppendUint32(list, 0);
    AppendUint32(list, uint32_t(number));
    // The reader sees one list of entries, so the player's own asides are counted with the frame's
    // and follow them. The stored frame stays the same for the others.
    AppendUint32(list, uint32_t(frame.count + (hasAside ? aside->second.count : 0)));
    list += frame.bytes;
    if (hasAside) list += aside->second.bytes;
  }
  return std::max(to, behind);
}

}  // namespace services
