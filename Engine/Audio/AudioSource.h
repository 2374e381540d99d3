#pragma once
#include "Audio/AudioClip.h"
#include "Audio/AudioMixer.h"
#include "Scene/Component.h"
#include "Types/Curve.h"

namespace Engine {

class AudioVoice;
struct VoiceSettings;

// How the volume falls with the distance from the listener, between a source's smallest and largest distance.
enum class Rolloff : uint8_t {
    Logarithmic, // by half with each doubling
    Linear,      // down to silence
    Custom,      // by a curve of the distance
};
DESCRIBED(Rolloff)

enum class VelocityUpdateMode : uint8_t { Auto, Fixed, Dynamic };

// The window that is applied to samples before their spectrum is computed.
enum class FFTWindow : uint8_t { Rectangular, Hanning };

// Plays sounds. Changes are heard from the next frame on.
class AudioSource : public Component, public ILateUpdate {
public:
    Handle<AudioClip> clip;
    Handle<AudioMixerGroup> output;
    float volume = 1; // from 0 to 1
    float pitch = 1;  // as a factor of speed
    float pan = 0;    // from -1 at the left to 1 at the right
    bool loops = false, isMuted = false;
    bool playOnAwake = true; // whenever it becomes active
    bool bypassesFilters = false;

    float spatialBlend = 0; // from 0, the same everywhere, to 1, as it is heard from its place
    Rolloff rolloff = Rolloff::Logarithmic;
    float minDistance = 1, maxDistance = 500; // in metres
    Curve customRolloff;
    float spread = 0;                     // in degrees: from 0, a point, to 180, which sounds from both sides alike
    Curve spatialBlendCurve, spreadCurve; // of the distance; with keys, they replace the plain values

    float dopplerLevel = 1; // how much its pitch rises while it comes nearer; 1 is natural
    // What part of it the room throws back, from 0 to 1, in a mixer group with reverberation. The curve of the distance
    // replaces it.
    float reverbZoneMix = 1;
    Curve reverbZoneMixCurve;
    bool bypassReverbZones = false;

    // Stored only: the mixer has no limit of voices, and the listener has no effects, volume or pause of its own.
    int32_t priority = 128;
    VelocityUpdateMode velocityUpdateMode = VelocityUpdateMode::Auto;
    bool ignoreListenerVolume = false, ignoreListenerPause = false;
    bool bypassListenerEffects = false;

    // Where sources without an output go, so that the player's volume governs them too.
    static inline Handle<AudioMixerGroup> defaultOutput;

    // Starts the clip, or goes on where it was paused.
    void Play();
    void Pause();
    // Stops the clip and all one-shot sounds.
    void Stop();
    // Returns false while it is paused.
    bool IsPlaying() const;

    // Plays another sound over what it plays.
    void PlayOneShot(const AudioClip& sound, float loudness = 1);

    // The playback position in seconds.
    float time() const;
    void time(float seconds);
    // The playback position in frames of the clip.
    float timeSamples() const { return clip ? time() * clip->samples()->rate : 0; }

    // Fills `samples` with those of a channel that were played last, times the volume; with 0 while nothing plays.
    void GetOutputData(std::span<float> samples, int32_t channel) const;
    // Fills `bins` with the amplitudes of those samples, from 0 hertz up to half the clip's sample rate.
    void GetSpectrumData(std::span<float> bins, int32_t channel, FFTWindow window) const;

    void LateUpdate() override;

protected:
    void OnEnable() override;
    void OnDisable() override { Stop(); }

private:
    VoiceSettings Settings(float loudness = 1) const;
    float VolumeAt(float distance) const;
    void FollowDistance();

    std::shared_ptr<AudioVoice> _voice; // of the clip
    struct OneShot {
        std::shared_ptr<AudioVoice> voice;
        float loudness;
    };
    std::vector<OneShot> _oneShots;
    std::optional<float> _distance; // to the listener in the last frame, while it plays
    float _recession = 0;           // the speed at which it goes away from the listener, in m/s
};
DESCRIBED(AudioSource)

} // namespace Engine
