#pragma once

#include <cstddef>

extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(void (*onMalloc)(const volatile void*,
                                                                                        std::size_t),
                                                                       void (*onFree)(const volatile void*));

/// How often `step` asks for memory on this thread. Only in a build with sanitizers; else nobody counts.
template <class Step>
int countAllocations(const Step& step) {
    if (!__sanitizer_install_malloc_and_free_hooks) return 0;
    static thread_local int count;  // the library's own threads ask when they like
    static const int hooks = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, std::size_t) { ++count; }, [](const volatile void*) {});
    if (hooks == 0) return -1;
    count = 0;
    step();
    return count;
}
