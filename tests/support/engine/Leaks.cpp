// What the leak sanitizer must not hold against us: now and then, newer display drivers lose a few bytes of their own.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libgallium";
}

// It guesses where the thread-local data of such a driver begins from what lies before it, and crashes after a test
// that has passed if the data happens to lie 16 bytes into a page.
extern "C" const char* __asan_default_options() {
  return "intercept_tls_get_addr=0";
}
