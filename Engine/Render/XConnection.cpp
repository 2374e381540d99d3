#include "Render/XConnection.h"

#include <SDL2/SDL_syswm.h>
#include <X11/XKBlib.h>
#include <unistd.h>

namespace Engine::XConnection {

void HandleErrors() {
    XSetErrorHandler([](Display* display, XErrorEvent* error) {
        char text[200];
        XGetErrorText(display, error->error_code, text, sizeof text);
        fprintf(stderr, "The display refuses request %d.%d: %s\n", error->request_code, error->minor_code, text);
        return 0;
    });
    // Nothing is taken down: the driver may be drawing, and would wait for answers of the display, or make them up.
    XSetIOErrorHandler([](Display*) -> int {
        fprintf(stderr, "The display has gone.\n");
        _exit(0);
    });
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
