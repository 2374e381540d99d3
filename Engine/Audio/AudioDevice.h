#pragma once

namespace Engine {

// Plays the output on the sound device. Without a device, sounds still advance and end.
class AudioDevice {
public:
    AudioDevice();
    ~AudioDevice();
    AudioDevice(const AudioDevice&) = delete;
    AudioDevice& operator=(const AudioDevice&) = delete;

    // Call it once a frame, with the frame's unscaled length.
    void Update(float seconds);

private:
    uint32_t _device; // 0 when there is none
};

} // namespace Engine
