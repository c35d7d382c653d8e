// Replaces the system's functions that sync files. A test's files need not outlast a power cut, and while a whole build
// writes to the disk, one sync can take longer than a client waits for a silent server.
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
