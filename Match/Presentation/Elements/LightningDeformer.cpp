#include "Presentation/Elements/LightningDeformer.h"

#include "Audio/AudioSource.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Random.h"

namespace Gameplay::VFXs::Lightning {

DESCRIBE(LightningParameters,
    FIELDS(targetSize, lightningAmplitude, lightningFuzziness, lightningAgility, lifetimeLowerLimit, lifetimeUpperLimit,
        invisibleTimeLowerLimit, invisibleTimeUpperLimit, probabilityOfDisappearing, color))
DESCRIBE(LightningDeformer, BASE(Component) FIELDS(lightning, glow, coreRadius, glowRadius, stopSoundOnDisappear))

namespace {

constexpr float HalfBoltLength = 15;

float XOfBucket(int32_t index, int32_t count) { return (2.0f * index / (count - 1) - 1) * HalfBoltLength; }
// 1 in the middle of a bolt, and 0 at its ends.
float Arch(float x) { return std::cos(x / HalfBoltLength * 1.57f); }
float RandomPhase() { return Random::Range(0.0f, 6.5f); }

} // namespace

void LightningDeformer::SetParameters(const LightningParameters& parameters) {
    static const String tintName = "_TintColor";
    _parameters = parameters;
    _parameters.lifetimeUpperLimit = std::max(parameters.lifetimeUpperLimit, 0.0f);
    _parameters.invisibleTimeUpperLimit = std::max(parameters.invisibleTimeUpperLimit, 0.0f);
    const Color color = parameters.color;
    for (const auto& renderer : {lightning, glow})
        renderer->values.Set(tintName, Vector4{color.r, color.g, color.b, color.a});
}

void LightningDeformer::OnEnable() {
    _hasStruck = false;
    _timer = _timerEnd = 0;
    for (const auto& renderer : {lightning, glow}) renderer->mesh = nullptr;
}

void LightningDeformer::Update() {
    const Time& time = Application::Get().GetTime();
    _timer += time.delta;
    if (_timer >= _timerEnd) {
        const bool isFirst = !std::exchange(_hasStruck, true);
        ShowOrHide(isFirst || !_isVisible || Random::Value() > _parameters.probabilityOfDisappearing);
    }
    if (!_isVisible || time.delta == 0) return;
    Wobble();
    if (time.smoothDelta < 0.05f) Jitter(time.smoothDelta);
    WriteMesh(_coreMesh, &Bucket::core, coreRadius);
    WriteMesh(_glowMesh, &Bucket::glow, glowRadius);
}

void LightningDeformer::ShowOrHide(bool isVisible) {
    _isVisible = isVisible;
    lightning->mesh = isVisible ? &_coreMesh : nullptr;
    glow->mesh = isVisible ? &_glowMesh : nullptr;
    _timer -= _timerEnd;
    _timerEnd = isVisible ? Random::Range(_parameters.lifetimeLowerLimit, _parameters.lifetimeUpperLimit)
                          : Random::Range(_parameters.invisibleTimeLowerLimit, _parameters.invisibleTimeUpperLimit);
    if (isVisible) Strike();
    auto* sound = Object().GetComponent<AudioSource>();
    if (sound && (isVisible || stopSoundOnDisappear)) sound->Stop();
    if (sound && isVisible) sound->Play();
}

void LightningDeformer::Strike() {
    std::array<float, 6> phase;
    std::ranges::generate(phase, RandomPhase);
    const float amplitude = _parameters.lightningAmplitude;
    const float floor = amplitude != 0 ? _parameters.targetSize / amplitude : 0;
    for (int32_t i = 0; Bucket & bucket : _buckets) {
        const float x = XOfBucket(i++, BucketCount), size = std::max(std::min(Arch(x), 1.0f), floor) * amplitude;
        const auto wave = [&](const float* of, float ripple) {
            return size * (2.1f * std::sin(of[0] + 0.1f * x) + 0.7f * std::sin(of[1] + 0.4f * x)) +
                   ripple * std::sin(of[0] + 1.5f * x) * std::sin(of[2] + 0.2f * x);
        };
        const Vector2 waves{wave(&phase[0], 0.14f), wave(&phase[3], 0.54f)};
        const Vector2 coarse =
            Vector2{Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f)} * _parameters.lightningFuzziness;
        bucket.core = waves + coarse * 0.13f;
        bucket.glow = waves + coarse * 0.06f;
        for (Oscillator& jitter : bucket.jitter)
            jitter = {Random::Range(0.05f, 0.25f), 0, Random::Range(0, 2) == 0 ? 1.0f : -1.0f};
    }
    _sinusOffset = {RandomPhase(), RandomPhase()};
    _sinusSpeed = Random::Range(0.5f, 1.5f);
}

void LightningDeformer::Wobble() {
    const float now = std::fmod(Application::Get().GetTime().scaled, 2 * std::numbers::pi);
    const float size = _parameters.lightningAmplitude * _sinusSpeed * 0.03f;
    for (int32_t i = 0; Bucket & bucket : _buckets) {
        const float x = XOfBucket(i++, BucketCount);
        const Vector2 step =
            Vector2{std::sin(_sinusOffset.x + now + 0.1f * x), std::sin(_sinusOffset.y + now + 0.1f * x)} *
            (size * Arch(x));
        bucket.core += step;
        bucket.glow += step;
    }
}

void LightningDeformer::Jitter(float deltaTime) {
    for (int32_t i = 4; i < BucketCount - 4; i++) { // the ends stay where they are
        Bucket& bucket = _buckets[i];
        bucket.core += Vector2{bucket.jitter[0].direction, bucket.jitter[1].direction} *
                       (_parameters.lightningAgility * deltaTime * 2);
        for (auto& [amplitude, value, direction] : bucket.jitter) {
            value += 4.5f * deltaTime * direction;
            if (value * direction >= amplitude) direction = -direction;
        }
    }
}

// A tube with four vertices in each ring.
void LightningDeformer::WriteMesh(Mesh& mesh, Vector2 Bucket::* offset, float radius) const {
    constexpr Vector3 around[] = {{0, 1, 0}, {0, 0, 1}, {0, -1, 0}, {0, 0, -1}};
    MeshData data;
    for (uint32_t ring = 0; ring < BucketCount; ring++) {
        const Vector2 shift = _buckets[ring].*offset;
        for (uint32_t side = 0; side < 4; side++) {
            data.vertices.push_back(
                {.position = Vector3{XOfBucket(ring, BucketCount), shift.x, shift.y} + around[side] * radius,
                    .normal = around[side]});
            if (ring == 0) continue;
            const uint32_t current = ring * 4 + side, next = ring * 4 + (side + 1) % 4;
            data.AddTriangle(current - 4, next - 4, current);
            data.AddTriangle(next - 4, next, current);
        }
    }
    mesh.Swap(data);
}

} // namespace Gameplay::VFXs::Lightning
