#include "Render/Surface.h"

#include "Files/ContentFile.h"
#include "Render/DrawingHeap.h"
#include "Render/SystemInfo.h"
#include "Render/XConnection.h"
#include "Tasks/Workers.h"
#include "Types/Exception.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_image.h>
#include <epoxy/egl.h>
#include <epoxy/gl.h>
#include <pthread.h>
#include <signal.h>

// For the leak checker: the system's own, and not ours to mend. The driver of OpenGL is libgallium or a …_dri.so, and
// has no name once it is unloaded.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libasound\nleak:libdbus\nleak:libgallium\nleak:_dri.so\nleak:libvorbis\nleak:<unknown module>\n";
}
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

// Mesa's software renderer frees a fence as soon as its last thread has signalled there. That thread has yet to unlock
// the fence's mutex, and would write into memory that is free or another's. The driver finds this function before the
// system's: it waits until the mutex is unlocked, for a second at most, as the caller may hold it itself.
extern "C" int pthread_mutex_destroy(pthread_mutex_t* mutex) noexcept {
    timespec end;
    clock_gettime(CLOCK_MONOTONIC, &end);
    end.tv_sec++;
    const int error = pthread_mutex_clocklock(mutex, CLOCK_MONOTONIC, &end);
    // A robust mutex is locked, too, when its owner has ended.
    if (error == 0 || error == EOWNERDEAD) pthread_mutex_unlock(mutex);
    return 0; // there is nothing to free
}

namespace Engine {

namespace {

[[noreturn]] void Fail(const char* what, const String& why) {
    throw IOException(String(what) + " can't be opened: " + why);
}

// The software renderer starts a thread for each core, and after every few thousand triangles all of them wait for the
// slowest: the one that shares its core with the main thread. So that core is left to the main thread, unless there are
// few.
void LeaveCoreToMainThread() {
    constexpr int32_t fewest = 8, mostThreads = 16; // the renderer's own limit
    const int32_t cores = Workers::CountCores();
    const int32_t threads = std::min(cores >= fewest ? cores - 1 : cores, mostThreads);
    setenv("LP_NUM_THREADS", std::to_string(threads).c_str(), false);
}

// SDL turns SIGINT and SIGTERM into a quit event. The end of the terminal counts as SIGTERM, unless it is ignored, as
// with nohup.
void CloseWithTerminal() {
    struct sigaction hangUp;
    if (sigaction(SIGHUP, nullptr, &hangUp) != 0 || hangUp.sa_handler != SIG_DFL) return;
    hangUp.sa_handler = [](int) { raise(SIGTERM); };
    sigaction(SIGHUP, &hangUp, nullptr);
}

// The process that reads the program's output may be gone; writing to it must not end the program. A handler does that
// as SIG_IGN would, but programs that are started from here don't inherit it.
void OutliveReaders() {
    signal(SIGPIPE, [](int) {});
}

// Asks the current context for what is used beyond OpenGL 3.3. Mesa has it there with every card.
bool HasExtensions() {
    constexpr std::array used = {"GL_ARB_direct_state_access", "GL_ARB_separate_shader_objects",
        "GL_ARB_texture_storage", "GL_ARB_vertex_attrib_binding", "GL_KHR_debug"};
    return std::ranges::all_of(used, epoxy_has_gl_extension);
}

// Mesa draws by software on each display that is opened from now on. It can do so where the card has too little.
void LeaveCardOut() { setenv("LIBGL_ALWAYS_SOFTWARE", "true", true); }

// How many bits a pixel has.
struct PixelFormat {
    int32_t alpha = 0, depth = 24, stencil = 8;
};
PixelFormat formatOfWindow;

PixelFormat ReadFormatOfWindow() {
    PixelFormat format;
    SDL_GL_GetAttribute(SDL_GL_ALPHA_SIZE, &format.alpha);
    SDL_GL_GetAttribute(SDL_GL_DEPTH_SIZE, &format.depth);
    SDL_GL_GetAttribute(SDL_GL_STENCIL_SIZE, &format.stencil);
    return format;
}

// No surface closes the display itself when it goes: drivers don't unload cleanly.
class WindowSurface final : public Surface {
public:
    WindowSurface(const String& title, int32_t width, int32_t height) : Surface(width, height) {
        // SDL's other drivers would open an invisible window. When a Wayland desktop shows a window of X11, the mouse
        // isn't captured in all of it, and a fight goes on behind the desktop's overview.
        const char* const displays = getenv("WAYLAND_DISPLAY") ? "wayland,x11" : "x11";
        SDL_SetHint(SDL_HINT_VIDEODRIVER, displays);
        SDL_SetHint(SDL_HINT_APP_NAME, title.CString()); // shown by desktops as what keeps the screen on
        XConnection::HandleErrors();
        Open(title, width, height);
        const auto openAgain = [&](const char* others) {
            _window = nullptr;
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
            SDL_SetHint(SDL_HINT_VIDEODRIVER, others);
            Open(title, width, height);
        };
        // Some drivers have OpenGL for windows of X11 only. X11 may not answer, though.
        const auto tryX11 = [&] {
            if (!_context && getenv("DISPLAY") && IsOnWayland()) openAgain("x11,wayland");
        };
        tryX11();
        if (!_context) {
            LeaveCardOut();
            openAgain(displays);
            tryX11();
        }
        if (!_context)
            Fail("A window with OpenGL 3.3",
                String(SDL_GetError()) + "\nInstall or update the driver of the graphics card.");
        SDL_GL_SetSwapInterval(0); // or Present waits for as long as a window of Wayland is hidden
        SDL_SetWindowMinimumSize(_window.get(), SmallestWidth, SmallestHeight);
        SDL_GL_GetDrawableSize(_window.get(), &_width, &_height);
        formatOfWindow = ReadFormatOfWindow();
    }

    void Present() override {
        SDL_GL_SwapWindow(_window.get());
        DrawingHeap::PopulateNextPages();
    }
    bool PresentWithin(double seconds) override {
        if (SystemInfo::Current().HasSoftwareRenderer()) {
            const GLsync fence = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
            const uint64_t nanoseconds = std::max(seconds, 0.0) * 1e9;
            const bool isLate = glClientWaitSync(fence, GL_SYNC_FLUSH_COMMANDS_BIT, nanoseconds) == GL_TIMEOUT_EXPIRED;
            glDeleteSync(fence);
            if (isLate) return false;
        }
        Present();
        return true;
    }
    double FollowScreen(double limit) override {
        if (SystemInfo::Current().HasSoftwareRenderer() && !IsOnWayland()) return 0; // it doesn't wait for the screen
        SDL_DisplayMode screen;
        const int display = SDL_GetWindowDisplayIndex(_window.get()); // the window may have gone to another one
        const double rate = SDL_GetCurrentDisplayMode(display, &screen) == 0 ? screen.refresh_rate : 0;
        if (std::exchange(_followed, {rate, limit}) == std::pair(rate, limit)) return _pace;
        // A fast screen shows each picture several times, if the limit then stays what it is.
        constexpr double tolerance = 0.03;
        int pictures = limit > 0 ? std::lround(rate / limit) : 1;
        if (pictures < 1 || std::abs(rate / pictures - limit) > tolerance * limit) pictures = 1;
        SDL_GL_SetSwapInterval(pictures);
        // SDL may negate what was set. Wayland shows no picture several times.
        _pace = std::abs(SDL_GL_GetSwapInterval()) == pictures ? rate / pictures : 0;
        return _pace;
    }
    bool isFullScreen() const override { return SDL_GetWindowFlags(_window.get()) & SDL_WINDOW_FULLSCREEN; }
    void isFullScreen(bool value) override {
        if (value && !isFullScreen()) {
            _wasMaximized = SDL_GetWindowFlags(_window.get()) & SDL_WINDOW_MAXIMIZED;
            // Weston, which names no desktop, ends programs that return from full screen to a maximised window. GNOME
            // would misplace a window that is restored first.
            if (_wasMaximized && !getenv("XDG_CURRENT_DESKTOP")) SDL_RestoreWindow(_window.get());
        }
        SDL_SetWindowFullscreen(_window.get(), value ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
        if (!value && std::exchange(_wasMaximized, false)) SDL_MaximizeWindow(_window.get()); // SDL forgets it
    }
    State ReadState(const std::function<void(const SDL_Event&)>& passOn) override {
        const bool hasSlept = HasSlept(); // not every desktop takes the focus from the window then
        bool hasLostPictures = hasSlept;
        for (SDL_Event event; SDL_PollEvent(&event);) {
            _isClosed |= event.type == SDL_QUIT;
            hasLostPictures |= event.type == SDL_WINDOWEVENT;
            if (event.type == SDL_KEYDOWN || event.type == SDL_KEYUP) XConnection::FollowLayout(*_window);
            if (IsFullScreenKey(event))
                isFullScreen(!isFullScreen());
            else
                passOn(event);
        }
        SDL_GL_GetDrawableSize(_window.get(), &_width, &_height);
        const uint32_t flags = SDL_GetWindowFlags(_window.get());
        return {_isClosed, (flags & SDL_WINDOW_INPUT_FOCUS) != 0 && !hasSlept,
            (flags & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) != 0, hasLostPictures};
    }

private:
    static constexpr int SmallestWidth = 480, SmallestHeight = 270;

    static bool IsOnWayland() { return SDL_GetCurrentVideoDriver() == std::string_view("wayland"); }
    // Leaves the context out if there is none of this kind.
    void Open(const String& title, int32_t width, int32_t height) {
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
            // On a remote desktop without a monitor, SDL 2.26 finds the screen only without XRandR.
            SDL_SetHint(SDL_HINT_VIDEO_X11_XRANDR, "0");
            if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw NotSupportedException("There is no display.");
        }
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
        constexpr uint32_t flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
        constexpr int titleBar = 40; // as high as those of most desktops
        SDL_Rect screen;             // without the panels
        const bool isTooLarge =
            SDL_GetDisplayUsableBounds(0, &screen) == 0 && (screen.w < width || screen.h < height + titleBar);
        if (isTooLarge) {
            width = std::min(width, screen.w);
            height = std::min(height, screen.h);
        }
        _window.reset(
            SDL_CreateWindow(title.CString(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags));
        if (!_window) return;
        ShowIcon();
        _context.reset(SDL_GL_CreateContext(_window.get()));
        if (_context && !HasExtensions()) {
            _context = nullptr;
            SDL_SetError("Its extensions are missing.");
        }
        // When a window fills the screen before its first picture, KWin 5 gives it its former size back, and GNOME 43
        // later puts its title bar under the panel. Weston, which names no desktop, would leave a red edge.
        if (_context && getenv("XDG_CURRENT_DESKTOP")) {
            glClear(GL_COLOR_BUFFER_BIT);
            SDL_GL_SwapWindow(_window.get());
        }
        if (isTooLarge) SDL_MaximizeWindow(_window.get()); // weston ends programs whose window begins so on Debian 12
    }
    // Some desktops show it in the title bar and in lists of windows. The game also starts without it.
    void ShowIcon() {
        SDL_Surface* const icon = IMG_Load(ContentFile("Drawn/Icon.png").CString());
        if (icon) SDL_SetWindowIcon(_window.get(), icon);
        SDL_FreeSurface(icon);
    }
    // Returns whether the computer has slept since the last call: only one of these clocks goes on meanwhile.
    bool HasSlept() {
        timespec all, awake;
        clock_gettime(CLOCK_BOOTTIME, &all);
        clock_gettime(CLOCK_MONOTONIC, &awake);
        const time_t asleep = all.tv_sec - awake.tv_sec;
        return asleep - std::exchange(_asleep, asleep) > 1;
    }
    // F11 or Alt+Enter.
    static bool IsFullScreenKey(const SDL_Event& event) {
        if (event.type != SDL_KEYDOWN || event.key.repeat) return false;
        const SDL_Keysym& key = event.key.keysym;
        return key.sym == SDLK_F11 || (key.sym == SDLK_RETURN && key.mod & KMOD_ALT);
    }

    // Weston, and with it all windows of WSL, ends when a window goes that confines the pointer.
    static void Close(SDL_Window* window) {
        SDL_SetWindowMouseRect(window, nullptr);
        SDL_SetWindowMouseGrab(window, SDL_FALSE);
        SDL_DestroyWindow(window);
    }

    std::unique_ptr<SDL_Window, void (*)(SDL_Window*)> _window{nullptr, Close};
    std::unique_ptr<void, void (*)(void*)> _context{nullptr, SDL_GL_DeleteContext};
    bool _isClosed = false, _wasMaximized = false;
    time_t _asleep = 0;                          // how long the computer has slept since it was started, in seconds
    std::pair<double, double> _followed{-1, -1}; // the rate of the screen, and the limit
    double _pace = 0;
};

// Draws without a display.
class HiddenSurface : public Surface {
public:
    ~HiddenSurface() override {
        eglMakeCurrent(_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(_display, _context);
    }

    void Present() override { glFlush(); }
    State ReadState(const std::function<void(const SDL_Event&)>&) override {
        if (!SDL_WasInit(SDL_INIT_EVENTS)) SDL_InitSubSystem(SDL_INIT_EVENTS);
        return {.isClosed = SDL_QuitRequested()};
    }

protected:
    HiddenSurface(int32_t width, int32_t height) : Surface(width, height) {
        if (!epoxy_has_egl() || !epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless"))
            Fail("A picture in memory", "there is no driver for it. Install Mesa's.");
        OpenDisplay();
    }
    void OpenDisplay() {
        _display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
        if (!eglInitialize(_display, nullptr, nullptr)) Fail("A picture in memory", "EGL does not start");
        eglBindAPI(EGL_OPENGL_API);
    }
    // Returns false if there is none of this kind.
    bool OpenContext(EGLConfig config, EGLSurface surface) {
        const EGLint wanted[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, 3, EGL_NONE};
        _context = eglCreateContext(_display, config, EGL_NO_CONTEXT, wanted);
        return _context && eglMakeCurrent(_display, surface, surface, _context) && HasExtensions();
    }

    EGLDisplay _display;

private:
    EGLContext _context = EGL_NO_CONTEXT;
};

class MemorySurface final : public HiddenSurface {
public:
    MemorySurface(int32_t width, int32_t height) : HiddenSurface(width, height) {
        if (!OpenContext(EGL_NO_CONFIG_KHR, EGL_NO_SURFACE)) {
            LeaveCardOut();
            eglTerminate(_display);
            OpenDisplay();
            if (!OpenContext(EGL_NO_CONFIG_KHR, EGL_NO_SURFACE)) Fail("A picture in memory", "there is no OpenGL 3.3");
        }
        glCreateFramebuffers(1, &_target);
        glCreateRenderbuffers(2, _buffers);
        glNamedRenderbufferStorage(_buffers[0], GL_RGBA8, width, height);
        glNamedRenderbufferStorage(_buffers[1], GL_DEPTH24_STENCIL8, width, height);
        glNamedFramebufferRenderbuffer(_target, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _buffers[0]);
        glNamedFramebufferRenderbuffer(_target, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, _buffers[1]);
        glBindFramebuffer(GL_FRAMEBUFFER, _target);
        glViewport(0, 0, width, height);
    }
    ~MemorySurface() override {
        glDeleteFramebuffers(1, &_target);
        glDeleteRenderbuffers(2, _buffers);
    }

private:
    GLuint _buffers[2] = {};
};

class SurfaceLikeWindow final : public HiddenSurface {
public:
    SurfaceLikeWindow() : HiddenSurface(4, 4) {
        const EGLConfig config = FindConfig();
        const EGLint size[] = {EGL_WIDTH, _width, EGL_HEIGHT, _height, EGL_NONE};
        _pixels = eglCreatePbufferSurface(_display, config, size);
        if (!OpenContext(config, _pixels)) Fail("A picture in memory", "there is no OpenGL like the window's");
    }
    ~SurfaceLikeWindow() override { eglDestroySurface(_display, _pixels); } // once the context is gone

private:
    // Throws if there is none like the window's.
    EGLConfig FindConfig() const {
        const auto& [alpha, depth, stencil] = formatOfWindow;
        const EGLint wanted[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, EGL_OPENGL_BIT, //
            EGL_ALPHA_SIZE, alpha, EGL_DEPTH_SIZE, depth, EGL_STENCIL_SIZE, stencil, EGL_NONE};
        std::array<EGLConfig, 100> configs;
        EGLint count = 0;
        eglChooseConfig(_display, wanted, configs.data(), configs.size(), &count);
        const auto hasFormat = [&](EGLConfig config) {
            const auto has = [&](EGLint what, EGLint bits) {
                EGLint value = -1;
                eglGetConfigAttrib(_display, config, what, &value);
                return value == bits;
            };
            return has(EGL_RED_SIZE, 8) && has(EGL_ALPHA_SIZE, alpha) && has(EGL_DEPTH_SIZE, depth) &&
                   has(EGL_STENCIL_SIZE, stencil) && has(EGL_SAMPLES, 0);
        };
        const auto end = configs.begin() + count, found = std::find_if(configs.begin(), end, hasFormat);
        if (found == end) Fail("A picture in memory", "there is none like the window");
        return *found;
    }

    EGLSurface _pixels = EGL_NO_SURFACE;
};

} // namespace

void Surface::PrepareProcess() {
    static const bool isDone = [] {
        LeaveCoreToMainThread();
        DrawingHeap::KeepFreedMemory();
        CloseWithTerminal();
        OutliveReaders();
        return true;
    }();
    static_cast<void>(isDone);
}

void Surface::PrepareMemory(size_t size) { DrawingHeap::PopulateAhead(size); }

std::unique_ptr<Surface> Surface::OpenWindow(const String& title, int32_t width, int32_t height) {
    PrepareProcess();
    return std::make_unique<WindowSurface>(title, width, height);
}

std::unique_ptr<Surface> Surface::OpenInMemory(int32_t width, int32_t height) {
    PrepareProcess();
    return std::make_unique<MemorySurface>(width, height);
}

std::unique_ptr<Surface> Surface::OpenLikeWindow() { return std::make_unique<SurfaceLikeWindow>(); }

// The message box of X11 breaks no lines itself.
static std::string Wrap(std::string text) {
    constexpr size_t longest = 90;
    for (size_t start = 0; text.size() - start > longest;) {
        const std::string_view line(text.data() + start, longest + 1);
        size_t length = line.find('\n');
        if (length == line.npos) length = line.rfind(' ');
        if (length == line.npos)
            text.insert(start + (length = longest), "\n");
        else
            text[start + length] = '\n';
        start += length + 1;
    }
    return text;
}

bool Surface::ShowMessage(const String& title, const String& text) {
    // The box polls no events, so Ctrl-C and SIGTERM must end the process themselves. If one has come already, the user
    // doesn't wait for the message.
    for (const int request : {SIGINT, SIGTERM}) signal(request, SIG_DFL);
    SDL_PumpEvents();
    if (SDL_HasEvent(SDL_QUIT)) return true;
    const std::string wrapped = Wrap(std::string(text.View()));
    return SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.CString(), wrapped.c_str(), nullptr) == 0;
}

void Surface::WaitUntilDrawn() const { glFinish(); }

Picture Surface::Read() const {
    Picture picture{_width, _height, std::vector<uint8_t>(size_t(_width) * _height * 4)};
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _target);
    glReadPixels(0, 0, _width, _height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    const size_t row = size_t(_width) * 4;
    for (int32_t low = 0, high = _height - 1; low < high; low++, high--) // OpenGL's rows start at the bottom
        std::swap_ranges(&picture.pixels[low * row], &picture.pixels[low * row] + row, &picture.pixels[high * row]);
    return picture;
}

} // namespace Engine
