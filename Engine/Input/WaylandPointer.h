#pragma once

struct SDL_Window;

namespace Engine {

// Moves the free pointer to a place in a window of Wayland, in the window's points, which SDL can't. Does nothing with
// other windows, and unless this one has both the pointer and the focus. Ends a grab of the mouse.
void WarpWaylandPointer(SDL_Window& window, int x, int y);

// Returns whether the pointer has reported only positions so far, and no relative movement, as in virtual machines and
// WSL: while it is locked, it would report nothing. Returns nothing for other windows than those of Wayland.
std::optional<bool> ReportsOnlyPositions(SDL_Window& window);

// Returns whether the desktop has taken the fingers for a gesture of its own since the last call. SDL 2.26 doesn't
// tell, and takes them for still down. Always false for other windows than those of Wayland.
bool HasLostTouches(SDL_Window& window);

} // namespace Engine
