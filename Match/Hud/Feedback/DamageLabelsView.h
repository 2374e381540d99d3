#pragma once
#include "Hud/Elements/Widgets.h"
#include "Render/Camera.h"

namespace Gameplay::HUD {

// A pool of numbers that drift away from the points of hits, and don't lie on each other.
struct DamageLabelsView final : Component, ILateUpdate {
    void Init(Handle<Camera> envCamera, int32_t count);
    void SetDamage(float damage, Vector3 hitPoint, bool isCritical);
    void SetShieldDamage(const Color& color, float amount, Vector3 hitPoint) {
        Show(amount, hitPoint, color, regularSize);
    }
    void LateUpdate() override;

    // Rounds halves to even; any damage above 0 shows as at least 1.
    static int64_t Round(float damage);

    Handle<Label> DamageLabel;                              // the sample; it has a CanvasGroup
    float labelLifeTime = 2;                                // seconds
    int32_t minAngle = 0, maxAngle = 360;                   // of the drift: degrees counter-clockwise from the right
    float pushVelocity = 1;                                 // metres a second
    Curve labelAlphaCurve, labelSizeCurve, labelSpeedCurve; // by the fraction of the life time
    Curve pushSpeedForDistanceCurve;                        // by metres from the camera
    Color regularColor{1, 1, 1}, criticalColor{1, 1, 1};
    float regularSize = 1, criticalSize = 1; // factors on the sample

private:
    struct Number {
        Handle<Label> label;
        Vector3 position, velocity; // in the world
        float size = 1, lifeTimeLeft = 0;
        Vector2 extent;            // of the text at a scale of 1, with a gap to the next number
        Vector2 pixel, halfExtent; // on the screen
        Vector2 shift;             // in pixels, out of the way of others
    };

    void OnEnable() override;
    void Show(float damage, Vector3 hitPoint, const Color& color, float size);
    void Separate();

    Handle<Camera> _camera;
    std::vector<Number> _numbers;
    float _direction = 0; // of the last number: from minAngle at 0 to maxAngle at 1
};
DESCRIBED(DamageLabelsView)

// A banner that shows a short queue of words, one after another.
struct DamageTypeLabel final : Component, IUpdate {
    void SetText(const String& text);
    void Update() override;

    Handle<Label> label;
    Handle<TimedFade> fade;
    float minShowTime = 0.3f, maxShowTime = 0.8f; // seconds, with and without others waiting
    int32_t maxQueueSize = 3;

private:
    void OnEnable() override;

    List<String> _messages; // the first is being shown
};
DESCRIBED(DamageTypeLabel)

} // namespace Gameplay::HUD
