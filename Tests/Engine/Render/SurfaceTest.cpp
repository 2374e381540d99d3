#include "Render/Surface.h"

#include <epoxy/egl.h>
#include <gtest/gtest.h>

#include <thread>

TEST(Surface, DrawsInMemoryWithoutACardWhoseOpenGLIsTooOld) {
    static constexpr const char* WithoutCard = "LIBGL_ALWAYS_SOFTWARE";
    static const auto create =
        reinterpret_cast<decltype(epoxy_eglCreateContext)>(eglGetProcAddress("eglCreateContext"));
    const auto before = std::exchange(
        epoxy_eglCreateContext, [](EGLDisplay display, EGLConfig config, EGLContext shared, const EGLint* wanted) {
        return getenv(WithoutCard) ? create(display, config, shared, wanted) : EGL_NO_CONTEXT;
    });
    EXPECT_NO_THROW(Surface::OpenInMemory(4, 4));
    epoxy_eglCreateContext = before;
    unsetenv(WithoutCard);
}

// The software renderer frees fences that way.
TEST(Surface, LetsNobodyDestroyAMutexBeforeItIsUnlocked) {
    pthread_mutex_t mutex = PTHREAD_MUTEX_INITIALIZER;
    std::atomic<bool> isLocked = false, isUnlocked = false;
    std::jthread holder([&] {
        pthread_mutex_lock(&mutex);
        isLocked = true;
        isLocked.notify_one();
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        isUnlocked = true;
        pthread_mutex_unlock(&mutex);
    });
    isLocked.wait(false);
    pthread_mutex_destroy(&mutex);
    EXPECT_TRUE(isUnlocked);
}
