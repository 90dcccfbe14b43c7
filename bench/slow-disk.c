// Loaded into a server with LD_PRELOAD: each flush takes FLUSH_MS longer, and keeps its thread waiting as a disk would.
#define _GNU_SOURCE
#include <dlfcn.h>
#include <stdlib.h>
#include <time.h>

static int slowly(const char *name, int file) {
  const char *setting = getenv("FLUSH_MS");
  double ms = setting ? atof(setting) : 0;
  struct timespec wait = {ms / 1000, (long)(ms * 1e6) % 1000000000};
  nanosleep(&wait, NULL);
  return ((int (*)(int))dlsym(RTLD_NEXT, name))(file);
}

int fsync(int file) { return slowly("fsync", file); }

int fdatasync(int file) { return slowly("fdatasync", file); }
