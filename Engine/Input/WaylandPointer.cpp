#include "Input/WaylandPointer.h"

#include <SDL2/SDL_syswm.h>
#include <string.h>
#include <wayland-client.h>

namespace Engine {

namespace {

// As much of Wayland's protocol "pointer-constraints-unstable-v1" as is used here, in its order.
enum LockRequest { EndLock, SetPlaceAfterLock };
enum ConstraintsRequest { LockPointer = 1 };
const wl_interface* noTypes[2] = {};
const wl_message lockRequests[] = {{"destroy", "", noTypes}, {"set_cursor_position_hint", "ff", noTypes}};
const wl_message lockEvents[] = {{"locked", "", noTypes}, {"unlocked", "", noTypes}};
const wl_interface lockInterface = {"zwp_locked_pointer_v1", 1, 2, lockRequests, 2, lockEvents};
const wl_interface* lockTypes[] = {
    &lockInterface, &wl_surface_interface, &wl_pointer_interface, &wl_region_interface, nullptr};
const wl_message constraintsRequests[] = {{"destroy", "", noTypes}, {"lock_pointer", "noo?ou", lockTypes}};
const wl_interface constraintsInterface = {"zwp_pointer_constraints_v1", 1, 2, constraintsRequests, 0, nullptr};

// SDL reads the display's own queue of events, and keeps its objects for itself.
struct Connection {
    wl_event_queue* const queue;
    wl_seat* seat = nullptr; // with a pointer
    wl_proxy* constraints = nullptr;

    explicit Connection(wl_display* display) : queue(wl_display_create_queue(display)) {
        auto* const ownDisplay = static_cast<wl_display*>(wl_proxy_create_wrapper(display));
        wl_proxy_set_queue(reinterpret_cast<wl_proxy*>(ownDisplay), queue);
        wl_registry* const registry = wl_display_get_registry(ownDisplay);
        const wl_registry_listener listener = {Bind, [](void*, wl_registry*, uint32_t) {}};
        wl_registry_add_listener(registry, &listener, this);
        wl_display_roundtrip_queue(display, queue); // tells what there is
        wl_display_roundtrip_queue(display, queue); // tells which seats have a pointer
        wl_registry_destroy(registry);
        wl_proxy_wrapper_destroy(ownDisplay);
    }

    static void Bind(void* own, wl_registry* registry, uint32_t name, const char* interface, uint32_t) {
        auto* const connection = static_cast<Connection*>(own);
        const auto bind = [&](const wl_interface& wanted, uint32_t version) {
            return strcmp(interface, wanted.name) == 0 ? wl_registry_bind(registry, name, &wanted, version) : nullptr;
        };
        // A computer with a touchscreen alone has no pointer, and to ask its seat for one would end the connection.
        static constexpr wl_seat_listener listener = {[](void* own, wl_seat* seat, uint32_t capabilities) {
            if (capabilities & WL_SEAT_CAPABILITY_POINTER) static_cast<Connection*>(own)->seat = seat;
        }, [](void*, wl_seat*, const char*) {}};
        if (void* const seat = bind(wl_seat_interface, WL_POINTER_RELEASE_SINCE_VERSION))
            wl_seat_add_listener(static_cast<wl_seat*>(seat), &listener, own);
        if (void* const constraints = bind(constraintsInterface, 1))
            connection->constraints = static_cast<wl_proxy*>(constraints);
    }
};

} // namespace

void WarpWaylandPointer(SDL_Window& window, int x, int y) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(&window, &info) || info.subsystem != SDL_SYSWM_WAYLAND) return;
    wl_display* const display = info.info.wl.display;
    wl_surface* const surface = info.info.wl.surface;
    static Connection connection(display);
    wl_display_dispatch_queue_pending(display, connection.queue);
    if (!connection.seat || !connection.constraints) return;

    // Whoever locks the pointer may say where it is to be afterwards. Two locks at once would end the connection.
    constexpr uint32_t once = 1;
    SDL_SetWindowMouseRect(&window, nullptr);
    SDL_SetWindowMouseGrab(&window, SDL_FALSE);
    wl_pointer* const pointer = wl_seat_get_pointer(connection.seat);
    wl_proxy* const lock = wl_proxy_marshal_constructor(
        connection.constraints, LockPointer, &lockInterface, nullptr, surface, pointer, nullptr, once);
    wl_proxy_marshal(lock, SetPlaceAfterLock, wl_fixed_from_int(x), wl_fixed_from_int(y));
    wl_surface_commit(surface);
    wl_proxy_marshal(lock, EndLock);
    wl_proxy_destroy(lock);
    wl_pointer_release(pointer);
}

} // namespace Engine
