// A test's files need not outlast a power cut. On a disk that has a whole build to write, one sync can take longer than
// a client waits for a silent server, so these stand in for the system's.
#include "tests/support/engine/DiskSync.h"

#include <unistd.h>

#include <cerrno>

int fsync(int /*file*/) {
  return 0;
}

int fdatasync(int /*file*/) {
  if (!engine::diskFailsToSync) return 0;
  errno = EIO;
  return -1;
}
