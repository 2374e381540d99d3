#pragma once
#include "Render/Picture.h"

union SDL_Event;

namespace Engine {

// What the frames are drawn on: a window, or memory where there is no display. Its OpenGL context is the current one.
// Where the graphics card has less than OpenGL 3.3, Mesa's software renderer draws.
class Surface {
public:
    // Sets up the process's memory, threads and signals for a surface. Opening the first one does it, too; a program
    // that allocates much or starts threads before that calls it first.
    static void PrepareProcess();
    // Fetches memory from the system on another thread, for a frame that will allocate so many bytes at once.
    static void PrepareMemory(size_t size);
    // A resizable window; F11 or Alt+Enter toggles full screen. Throws NotSupportedException without a display.
    static std::unique_ptr<Surface> OpenWindow(const String& title, int32_t width, int32_t height);
    static std::unique_ptr<Surface> OpenInMemory(int32_t width, int32_t height);
    // A small one in memory that has the pixel format of the window. Drivers compile shaders anew for another format.
    static std::unique_ptr<Surface> OpenLikeWindow();
    virtual ~Surface() = default;
    // Shows a text in a window of the system until it is closed. Needs no surface. Returns false when the system has no
    // display, or can't show messages.
    static bool ShowMessage(const String& title, const String& text);

    int32_t Width() const { return _width; }
    int32_t Height() const { return _height; }
    // Whether the surface fills the screen. Only a window can.
    virtual bool isFullScreen() const { return false; }
    virtual void isFullScreen([[maybe_unused]] bool value) {}
    // Returns its OpenGL framebuffer.
    uint32_t Target() const { return _target; }

    // Shows what was drawn since the last time.
    virtual void Present() = 0;
    // Does that unless it would block for longer, as the software renderer still fills the pixels. Returns whether it
    // did.
    virtual bool PresentWithin([[maybe_unused]] double seconds) {
        Present();
        return true;
    }
    // Makes Present wait for the screen, so that each picture is shown whole and for the same time. Returns how many a
    // second that lets through, 0 if Present doesn't wait. The screen shows up to `limit` a second, where it can; 0 is
    // unlimited.
    virtual double FollowScreen([[maybe_unused]] double limit) { return 0; }
    struct State {
        bool isClosed = false, isFocused = true, isHidden = false;
        // Since the last call, the system may have lost what was presented and what was drawn on textures. Some drivers
        // lose both while the computer sleeps or shows a text console.
        bool hasLostPictures = false;
    };
    // Polls the system's events, passes them on, and updates the size. Ctrl-C, SIGTERM and the end of the terminal
    // close any surface.
    virtual State ReadState(const std::function<void(const SDL_Event&)>& passOn) = 0;

    // Blocks until the device has executed all commands, for measuring.
    void WaitUntilDrawn() const;
    // Reads back the current pixels.
    Picture Read() const;

protected:
    Surface(int32_t width, int32_t height) : _width(width), _height(height) {}

    int32_t _width, _height;
    uint32_t _target = 0;
};

} // namespace Engine
