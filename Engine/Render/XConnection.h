#pragma once

struct SDL_Window;

// Xlib ends the program at the first error. These keep it running.
namespace Engine::XConnection {

// From now on a refused request is only logged to the error output, and whoever made it finds out by himself, such as
// by getting no OpenGL context.
void SurviveErrors();
// From now on the program outlives the display of this window, as at a logout, for long enough to end in order.
void SurviveLoss(SDL_Window& window);
// Returns whether that display has gone. Nothing can be drawn there any more.
bool IsLost();

} // namespace Engine::XConnection
