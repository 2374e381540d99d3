#include "Input/WaylandPointer.h"

#include <SDL2/SDL_syswm.h>
#include <string.h>
#include <wayland-client.h>

namespace Engine {

namespace {

// As much of Wayland's protocols "pointer-constraints-unstable-v1" and "relative-pointer-unstable-v1" as is used here,
// in their order.
enum LockRequest { EndLock, SetPlaceAfterLock };
enum ConstraintsRequest { LockPointer = 1 };
enum RelativeRequest { EndRelative };
enum RelativeManagerRequest { GetRelative = 1 };
const wl_interface* noTypes[6] = {};
const wl_message lockRequests[] = {{"destroy", "", noTypes}, {"set_cursor_position_hint", "ff", noTypes}};
const wl_message lockEvents[] = {{"locked", "", noTypes}, {"unlocked", "", noTypes}};
const wl_interface lockInterface = {"zwp_locked_pointer_v1", 1, 2, lockRequests, 2, lockEvents};
const wl_interface* lockTypes[] = {
    &lockInterface, &wl_surface_interface, &wl_pointer_interface, &wl_region_interface, nullptr};
const wl_message constraintsRequests[] = {{"destroy", "", noTypes}, {"lock_pointer", "noo?ou", lockTypes}};
const wl_interface constraintsInterface = {"zwp_pointer_constraints_v1", 1, 2, constraintsRequests, 0, nullptr};
const wl_message relativeRequests[] = {{"destroy", "", noTypes}},
                 relativeEvents[] = {{"relative_motion", "uuffff", noTypes}};
const wl_interface relativeInterface = {"zwp_relative_pointer_v1", 1, 1, relativeRequests, 1, relativeEvents};
const wl_interface* relativeTypes[] = {&relativeInterface, &wl_pointer_interface};
const wl_message relativeManagerRequests[] = {{"destroy", "", noTypes}, {"get_relative_pointer", "no", relativeTypes}};
const wl_interface relativeManagerInterface = {
    "zwp_relative_pointer_manager_v1", 1, 2, relativeManagerRequests, 0, nullptr};

// SDL reads the display's own queue of events, and keeps its objects for itself.
struct Connection {
    wl_event_queue* const queue;
    wl_seat* seat = nullptr; // with a pointer
    wl_proxy *constraints = nullptr, *relativeManager = nullptr;
    bool hasMovedRelatively = false; // any pointer so far
    wl_pointer* pointer = nullptr;   // of the seat, until then
    wl_proxy* relative = nullptr;    // reports its relative movements
    bool hasLostTouches = false;

    explicit Connection(wl_display* display) : queue(wl_display_create_queue(display)) {
        auto* const ownDisplay = static_cast<wl_display*>(wl_proxy_create_wrapper(display));
        wl_proxy_set_queue(reinterpret_cast<wl_proxy*>(ownDisplay), queue);
        wl_registry* const registry = wl_display_get_registry(ownDisplay);
        const wl_registry_listener listener = {Bind, [](void*, wl_registry*, uint32_t) {}};
        wl_registry_add_listener(registry, &listener, this);
        wl_display_roundtrip_queue(display, queue); // reports which interfaces there are
        wl_display_roundtrip_queue(display, queue); // reports which seats have a pointer
        wl_registry_destroy(registry);
        wl_proxy_wrapper_destroy(ownDisplay);
    }

    static void Bind(void* data, wl_registry* registry, uint32_t name, const char* interface, uint32_t) {
        auto* const connection = static_cast<Connection*>(data);
        const auto bind = [&](const wl_interface& wanted, uint32_t version) {
            return strcmp(interface, wanted.name) == 0 ? wl_registry_bind(registry, name, &wanted, version) : nullptr;
        };
        // A computer with a touchscreen alone has no pointer, nor has one whose mouse was unplugged. To ask its seat
        // for one would end the connection.
        static constexpr wl_seat_listener listener = {[](void* data, wl_seat* seat, uint32_t capabilities) {
            auto* const connection = static_cast<Connection*>(data);
            if (capabilities & WL_SEAT_CAPABILITY_TOUCH) connection->ListenToTouches(seat);
            const bool hasPointer = capabilities & WL_SEAT_CAPABILITY_POINTER;
            if (!hasPointer && connection->seat != seat) return;
            connection->seat = hasPointer ? seat : nullptr;
            connection->Listen();
        }, [](void*, wl_seat*, const char*) {}};
        if (void* const seat = bind(wl_seat_interface, WL_POINTER_RELEASE_SINCE_VERSION))
            wl_seat_add_listener(static_cast<wl_seat*>(seat), &listener, data);
        if (void* const constraints = bind(constraintsInterface, 1))
            connection->constraints = static_cast<wl_proxy*>(constraints);
        if (void* const manager = bind(relativeManagerInterface, 1))
            connection->relativeManager = static_cast<wl_proxy*>(manager);
    }

    // Waits for the first relative movement of the mouse that the seat has now. A former pointer reports none of a new
    // one.
    void Listen() {
        if (relative) {
            wl_proxy_marshal(relative, EndRelative);
            wl_proxy_destroy(std::exchange(relative, nullptr));
            wl_pointer_release(pointer);
        }
        if (hasMovedRelatively || !seat || !relativeManager) return;
        pointer = wl_seat_get_pointer(seat);
        relative = wl_proxy_marshal_constructor(relativeManager, GetRelative, &relativeInterface, nullptr, pointer);
        wl_proxy_add_dispatcher(relative, [](const void*, void* relative, uint32_t, const wl_message*, wl_argument*) {
            auto* const connection = static_cast<Connection*>(wl_proxy_get_user_data(static_cast<wl_proxy*>(relative)));
            connection->hasMovedRelatively = true;
            connection->Listen();
            return 0;
        }, nullptr, this);
    }

    // The seat may report its touchscreen again; a second listener changes nothing.
    void ListenToTouches(wl_seat* seat) {
        static constexpr auto ignore = [](auto...) {};
        static constexpr wl_touch_listener listener = {
            .down = ignore, .up = ignore, .motion = ignore, .frame = ignore, .cancel = [](void* data, wl_touch*) {
            static_cast<Connection*>(data)->hasLostTouches = true;
        }, .shape = nullptr, .orientation = nullptr}; // the last two come with later versions of seats
        wl_touch_add_listener(wl_seat_get_touch(seat), &listener, this);
    }

    static Connection& Get(wl_display* display) {
        static Connection connection(display);
        wl_display_dispatch_queue_pending(display, connection.queue);
        return connection;
    }
};

// Returns nothing for other windows than those of Wayland.
std::optional<SDL_SysWMinfo> FindWayland(SDL_Window& window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(&window, &info) || info.subsystem != SDL_SYSWM_WAYLAND) return std::nullopt;
    return info;
}

} // namespace

std::optional<bool> ReportsOnlyPositions(SDL_Window& window) {
    const auto wayland = FindWayland(window);
    if (!wayland) return std::nullopt;
    return !Connection::Get(wayland->info.wl.display).hasMovedRelatively;
}

bool HasLostTouches(SDL_Window& window) {
    const auto wayland = FindWayland(window);
    return wayland && std::exchange(Connection::Get(wayland->info.wl.display).hasLostTouches, false);
}

void WarpWaylandPointer(SDL_Window& window, int x, int y) {
    const auto wayland = FindWayland(window);
    if (!wayland) return;
    wl_display* const display = wayland->info.wl.display;
    wl_surface* const surface = wayland->info.wl.surface;
    const Connection& connection = Connection::Get(display);
    if (!connection.seat || !connection.constraints) return;

    // A client that locks the pointer can set its place after the lock. Two locks at once would end the connection.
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
