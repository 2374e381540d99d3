#pragma once

struct SDL_Window;

namespace Engine {

// Moves the free pointer to a place in a window of Wayland, in the window's points, which SDL can't. Does nothing with
// other windows, and unless this one has both the pointer and the focus. Ends a grab of the mouse.
void WarpWaylandPointer(SDL_Window& window, int x, int y);

} // namespace Engine
