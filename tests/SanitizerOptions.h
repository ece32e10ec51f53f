#pragma once

/// What the address sanitizer asks each test program for. To find the memory of threads in libraries that are loaded
/// late, it guesses from addresses. Now and then the guess is wrong, and the search for leaks at the end crashes.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}

/// Races that the thread sanitizer must not report. It doesn't see the locks of the software graphics driver.
extern "C" const char* __tsan_default_suppressions()
{
    return "race:swrast_dri.so\n";
}
