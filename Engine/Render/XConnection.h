#pragma once

struct SDL_Window;

// What SDL leaves out for windows of X11.
namespace Engine::XConnection {

// From now on a refused request is only logged to the error output, and its caller finds out in another way, such as by
// getting no OpenGL context. When the display goes, as at a logout, the program ends at once: all that the player has
// is on the disk at any moment.
void HandleErrors();

// Makes SDL read the keyboard's layout again when the player has switched to another one. SDL doesn't notice that by
// itself.
void FollowLayout(SDL_Window& window);

} // namespace Engine::XConnection
