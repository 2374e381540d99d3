#pragma once

union SDL_Event;
struct SDL_Window;

// What SDL leaves out for windows of X11. Xlib ends the program at the first error: two of these keep it running.
namespace Engine::XConnection {

// From now on a refused request is only logged to the error output, and whoever made it finds out by himself, such as
// by getting no OpenGL context.
void SurviveErrors();
// From now on the program outlives the display of this window, as at a logout, for long enough to end in order.
void SurviveLoss(SDL_Window& window);
// Returns whether that display has gone. Nothing can be drawn there any more.
bool IsLost();
// SDL_PollEvent, which would read answers that never came if the display goes meanwhile. Returns false then.
bool PollEvent(SDL_Event& event);

// Makes SDL read the keyboard's layout again when the player has switched to another one of his, which it doesn't
// notice by itself.
void FollowLayout(SDL_Window& window);

} // namespace Engine::XConnection
