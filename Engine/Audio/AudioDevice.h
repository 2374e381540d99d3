#pragma once

namespace Engine {

// Lets the player hear the output. Without any device the sounds go on, but in silence.
class AudioDevice {
public:
    AudioDevice();
    ~AudioDevice();
    AudioDevice(const AudioDevice&) = delete;
    AudioDevice& operator=(const AudioDevice&) = delete;

    // Once a frame, with its real length.
    void Update(float seconds);

private:
    uint32_t _device; // 0 when there is none
};

} // namespace Engine
