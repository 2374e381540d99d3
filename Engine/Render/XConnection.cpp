#include "Render/XConnection.h"

#include <SDL2/SDL_events.h>
#include <SDL2/SDL_syswm.h>
#include <X11/XKBlib.h>
#include <setjmp.h>
#include <unistd.h>

namespace Engine::XConnection {

static std::atomic<bool> isLost = false;
static thread_local jmp_buf* wayOut = nullptr; // of a call that is left when the display goes

void SurviveErrors() {
    XSetErrorHandler([](Display* display, XErrorEvent* error) {
        char text[200];
        XGetErrorText(display, error->error_code, text, sizeof text);
        fprintf(stderr, "The display refuses request %d.%d: %s\n", error->request_code, error->minor_code, text);
        return 0;
    });
}

void SurviveLoss(SDL_Window& window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(&window, &info) || info.subsystem != SDL_SYSWM_X11) return;
    // The default one of these ends the program, too.
    XSetIOErrorHandler([](Display*) { return fprintf(stderr, "The display has gone.\n"); });
    const auto leave = [](Display*, void*) {
        constexpr uint32_t patience = 10; // seconds
        isLost = true;
        alarm(patience); // SDL may be waiting for an event that never comes
        if (wayOut) longjmp(*wayOut, 1);
    };
    XSetIOErrorExitHandler(info.info.x11.display, leave, nullptr);
}

bool IsLost() { return isLost; }

bool PollEvent(SDL_Event& event) {
    if (isLost) return false;
    jmp_buf start;
    if (setjmp(start) != 0) {
        wayOut = nullptr;
        return false;
    }
    wayOut = &start;
    const bool isThere = SDL_PollEvent(&event);
    wayOut = nullptr;
    return isThere;
}

void FollowLayout(SDL_Window& window) {
    static int layout = -1;
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(&window, &info) || info.subsystem != SDL_SYSWM_X11) return;
    Display* const display = info.info.x11.display;
    XkbStateRec state;
    if (XkbGetState(display, XkbUseCoreKbd, &state) != Success || std::exchange(layout, state.group) == state.group)
        return;
    XEvent event{.xmapping = {.type = MappingNotify, .display = display, .request = MappingKeyboard}};
    XPutBackEvent(display, &event);
}

} // namespace Engine::XConnection
