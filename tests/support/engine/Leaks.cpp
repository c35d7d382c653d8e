// Leaks that the leak sanitizer must ignore: newer display drivers now and then lose a few bytes of their own.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libgallium";
}

// Without this option, the sanitizer guesses where such a driver's thread-local data begins, and crashes after a test
// that has passed if the data happens to lie 16 bytes into a page.
extern "C" const char* __asan_default_options() {
  return "intercept_tls_get_addr=0";
}
