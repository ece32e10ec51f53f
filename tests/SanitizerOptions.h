#pragma once

/// Options of the address sanitizer for all test programs. For libraries loaded at run time it guesses where their
/// thread-local memory lies. A wrong guess crashes its search for leaks at the end of the program.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}

/// Races that the thread sanitizer must not report. It doesn't see the locks of the software graphics driver.
extern "C" const char* __tsan_default_suppressions()
{
    return "race:swrast_dri.so\nrace:libgallium\n";
}

/// The software graphics driver of newer systems keeps a little memory when it ends.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libgallium\n";
}
