#pragma once
#include "Render/MeshRenderer.h"

namespace Gameplay::VFXs::Lightning {

// The tuning that the bolts of one effect share. Times are in seconds.
struct LightningParameters {
    float targetSize = 0.1f;      // the share of the displacement that remains at the ends
    float lightningAmplitude = 1; // of the large waves
    float lightningFuzziness = 1; // of the coarse random offsets
    float lightningAgility = 1;   // the speed of the jitter
    float lifetimeLowerLimit = 0.25f, lifetimeUpperLimit = 2.5f;
    float invisibleTimeLowerLimit = 0.1f, invisibleTimeUpperLimit = 2.5f;
    float probabilityOfDisappearing = 0.25f; // that a bolt hides instead of striking again
    Color color{0.5f, 0.5f, 0.5f, 1};
};
DESCRIBED(LightningParameters)

// One bolt: a core and a glow along the local X axis from -15 to 15, which strike anew at random times and jitter in
// between. The audio source on its object is optional.
class LightningDeformer final : public Component, public IUpdate {
public:
    Handle<MeshRenderer> lightning, glow; // it gives them their meshes
    float coreRadius = 0.12f, glowRadius = 0.7f;
    bool stopSoundOnDisappear = true;

    void SetParameters(const LightningParameters& parameters);
    float getCurrentLifetime() const { return _isVisible ? _timer : 0; }
    float getCurrentLifetimeEnd() const { return _timerEnd; }

private:
    // Times the turns of the jitter along one axis.
    struct Oscillator {
        float amplitude = 0, value = 0, direction = 1;
    };
    // One ring of vertices, with its offsets in Y and Z.
    struct Bucket {
        Vector2 core, glow;
        std::array<Oscillator, 2> jitter;
    };
    static constexpr int32_t BucketCount = 32;

    void OnEnable() override;
    void Update() override;
    void ShowOrHide(bool isVisible);
    void Strike();
    void Wobble();
    void Jitter(float deltaTime);
    void WriteMesh(Mesh& mesh, Vector2 Bucket::* offset, float radius) const;

    LightningParameters _parameters;
    std::array<Bucket, BucketCount> _buckets;
    Mesh _coreMesh{"Lightning"}, _glowMesh{"Lightning glow"};
    bool _isVisible = true, _hasStruck = false;
    float _timer = 0, _timerEnd = 0;
    Vector2 _sinusOffset;
    float _sinusSpeed = 1;
};
DESCRIBED(LightningDeformer)

} // namespace Gameplay::VFXs::Lightning
