#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/LinkedView.h"
#include "Presentation/Vfx/BindEffectViewSystem.h"
#include "Presentation/Zones/TelegraphMeshes.h"
#include "Render/MeshRenderer.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Telegraphing::Presentation {

// The base of the warnings on the ground: fades the MeshRenderer of its object in and out, and rebuilds its mesh while
// the shape grows.
class TelegraphZoneView : public LinkedView<GameEntity> {
public:
    float yMin = -0.1f, yFlat = 0.1f, yMax = 1;
    int32_t sectors = 10;

protected:
    // `size` is the share of the full radius or angle.
    virtual void Build(Mesh& mesh, float size) = 0;

private:
    void Activate() final { _size = -1; }
    void Draw() final {
        constexpr float fadeSeconds = 0.2f;
        static const String alphaName = "_Alpha", progressName = "progress";
        const float lifetime = entity().Get<TelegraphZoneLifetimeComponent>().normalizedLifetime;
        const float fade = fadeSeconds / std::max(entity().Get<TelegraphZoneComponent>().duration, 1e-6f);
        MeshRenderer& renderer = Object().RequireComponent<MeshRenderer>();
        renderer.values.Set(alphaName, lifetime >= 1     ? 0
                                       : lifetime < fade ? lifetime / fade
                                                         : std::min((1 - lifetime) / fade, 1.0f));
        renderer.values.Set(progressName, lifetime);

        const float size =
            contexts().singleton.services().config.curveConfig.telegraphCircleRadiusCurve.Evaluate(lifetime);
        if (std::exchange(_size, size) != size) Build(_mesh, size);
        renderer.mesh = &_mesh;
    }

    Mesh _mesh{"Generated Mesh"};
    float _size = -1;
};
DESCRIBED(TelegraphZoneView)
DESCRIBE(TelegraphZoneView, BASE(Component) FIELDS(yMin, yFlat, yMax, sectors))

struct TelegraphZoneCircleView final : TelegraphZoneView {
    bool useFlat = true;

    void Build(Mesh& mesh, float size) override {
        BuildCircleMesh(
            mesh, entity().Get<TelegraphZoneCircleComponent>().radius * size, sectors, useFlat, {yMin, yFlat, yMax});
    }
};
DESCRIBED(TelegraphZoneCircleView)
DESCRIBE(TelegraphZoneCircleView, BASE(TelegraphZoneView) FIELDS(useFlat))

struct TelegraphZoneSectorView final : TelegraphZoneView {
    void Build(Mesh& mesh, float size) override {
        const auto& [minRadius, maxRadius, angle] = entity().Get<TelegraphZoneSectorComponent>();
        BuildSectorMesh(mesh, minRadius, maxRadius, angle * size, sectors, {yMin, yFlat, yMax});
    }
};
DESCRIBED(TelegraphZoneSectorView)
DESCRIBE(TelegraphZoneSectorView, BASE(TelegraphZoneView))

// A rectangular warning that its owner places and sizes; it has no entity. Not used by the game.
class TelegraphZoneRectView final : public Component {
public:
    using SizeByTime = std::function<float(float time)>;

    float yMin = -0.1f, yFlat = 0.1f, yMax = 1;

    void Init(Vector3 position, const Quaternion& rotation, SizeByTime width, SizeByTime length) {
        Object().transform.position(position);
        Object().transform.rotation(rotation);
        _widthFunc = std::move(width);
        _lengthFunc = std::move(length);
        UpdateZone(0);
    }
    void UpdateZone(float time) {
        const Vector2 size{_widthFunc(time), _lengthFunc(time)};
        if (std::exchange(_size, size) != size) BuildRectMesh(_mesh, size.x, size.y, {yMin, yFlat, yMax});
        Object().RequireComponent<MeshRenderer>().mesh = &_mesh;
    }

private:
    Mesh _mesh{"Generated Mesh"};
    Vector2 _size{-1, -1};
    SizeByTime _widthFunc, _lengthFunc;
};
DESCRIBED(TelegraphZoneRectView)
DESCRIBE(TelegraphZoneRectView, BASE(Component) FIELDS(yMin, yFlat, yMax))

namespace {

struct BindTelegraphZoneViewSystem final : BindEffectViewSystem<GameContext> {
    explicit BindTelegraphZoneViewSystem(Contexts& contexts)
        : BindEffectViewSystem(contexts, contexts.game.GetGroup<AllOf<TelegraphZoneComponent>>()) {}

    String FindPath(GameEntity zone) override { return zone.Get<TelegraphZoneComponent>().prefabPath; }
};
const MatchSystem<BindTelegraphZoneViewSystem> bindTelegraphZoneViewSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Telegraphing::Presentation
