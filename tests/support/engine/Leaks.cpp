// What the leak sanitizer must not hold against us: now and then, newer display drivers lose a few bytes of their own.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libgallium";
}
