#pragma once

// The final mix. The sound device pulls it on its own thread; a test calls Render itself.
namespace Engine::AudioOutput {

constexpr int32_t Rate = 48000; // frames a second; each is a number for the left and one for the right, from -1 to 1

// Renders the next samples of all playing sounds.
void Render(std::span<float> samples);

} // namespace Engine::AudioOutput
