#include "Render/Surface.h"

#include <epoxy/egl.h>
#include <gtest/gtest.h>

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
