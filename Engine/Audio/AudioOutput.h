#pragma once

// Where all sounds come together. The sound device takes them from here in a thread of its own, a test by hand.
namespace Engine::AudioOutput {

constexpr int32_t Rate = 48000; // frames a second; each is a number for the left and one for the right, from -1 to 1

// The next moments of everything that sounds.
void Render(std::span<float> samples);

} // namespace Engine::AudioOutput
