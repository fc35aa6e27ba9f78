// Part of every program that is built with the address sanitizer.

// fontconfig keeps a cache for as long as the process lives and never gives it back.
extern "C" __attribute__((visibility("default"))) const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\n";
}
