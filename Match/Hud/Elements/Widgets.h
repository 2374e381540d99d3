#pragma once
#include "Render/PostProcessVolume.h"
#include "Scene/Application.h"
#include "Scene/Instantiate.h"
#include "Scene/SceneObject.h"
#include "Text/Format.h"
#include "Types/Curve.h"
#include "Types/Describe.h"
#include "Ui/CanvasGroup.h"
#include "Ui/Image.h"
#include "Ui/Label.h"
#include "Ui/RectTransform.h"

// Helpers that the components of the HUD share.
namespace Gameplay::HUD {

// Scaled time, in seconds.
inline float FrameTime() { return Application::Get().GetTime().delta; }
inline double GameTime() { return Application::Get().GetTime().scaled; }

// Returns none for an empty path.
Handle<Sprite> LoadSprite(const String& path);
// Returns "02:05" for 125.
String FormatMinutes(int32_t seconds);

inline void SetScale(const Component& part, float scale) { part.Object().transform.localScale({scale, scale, scale}); }
inline void SetClockwiseAngle(const Component& part, float degrees) {
    part.Object().transform.localEulerAngles({0, 0, -degrees});
}
inline void SetActive(const Component& part, bool isActive) { part.Object().activeSelf(isActive); }

// Returns an active copy of the sample's object, after its last sibling.
template<class T> T& CloneSample(const T& sample) {
    SceneObject& copy = Instantiate(sample.Object(), sample.Object().Parent());
    copy.activeSelf(true);
    return *copy.GetComponent<T>();
}

// Plays a curve of opacity, and one of scale if it has keys. Its object is active only meanwhile.
struct TimedFade final : Component, IUpdate {
    void Play();
    void Stop() { Object().activeSelf(false); }
    bool IsPlaying() const { return Object().activeSelf(); }
    void Update() override;

    Curve alphaAnimation, scaleAnimation; // by progress, 0 to 1
    Handle<PostProcessVolume> volume;     // its weight follows the opacity; may be none
    float effectDuration = 0.5f;          // seconds
    bool restarts = true;                 // when it is played again before its end

private:
    void Draw();

    float _time = 0;
};
DESCRIBED(TimedFade)

// A bar with an echo: a loss shows at once, and the echo follows it slowly.
struct HealthSlider final : Component, IUpdate {
    float value() const { return _value; }
    void value(float fraction);
    // Moves the bar and its echo there at once.
    void Reset(float fraction);
    // Sets how fast a gain is shown, in bars per second; 0 shows it at once.
    void SetValueGrowSpeed(float speed) { _growSpeed = speed; }
    void Update() override;

    Handle<Image> fill, echo, icon;
    float healthChangingAnimationSpeed = 0.5f; // of the echo, in bars a second

private:
    void OnEnable() override { Update(); }

    float _value = 1, _target = 1, _echo = 1, _growSpeed = 0;
};
DESCRIBED(HealthSlider)

} // namespace Gameplay::HUD
