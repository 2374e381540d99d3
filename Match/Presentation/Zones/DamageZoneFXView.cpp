/*
 * Shows damage zones of a match, from choosing the view to cleaning it up. The system at the end
 * picks a view path for entities with a DamageZoneComponent. Activate then sizes the shapes,
 * starts the sound and spawns particle parts, and Draw follows the zone's position and scale.
 * DeactivateAsync lets the particles die out, while Deactivate hides the shapes, returns the parts
 * to the pool and stops the sound. Parts hang below the view's object, so searches through its
 * children find them too.
 */
#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Particles/DecalProjector.h"
#include "Particles/ParticleSystem.h"
#include "Physics/Casts.h"
#include "Pooling/IGameObjectPool.h"
#include "Presentation/Vfx/BindEffectViewSystem.h"
#include "Presentation/Vfx/VfxScaleConfigurationView.h"
#include "Records/Projectiles.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Random.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::VFXs {

// Shows a zone that hurts: a stain of its size, particles on the surfaces inside it, and its sound.
class DamageZoneFXView final : public LinkedView<GameEntity>, public Kvd::Game::View::IDeactivateAsyncView {
public:
    Handle<DecalProjector> decalProjector; // both may be none
    Handle<SceneObject> geometry;          // as authored, it fits a zone of diameter 1
    Handle<SceneObject> particleSystemsToSpawn;
    Curve particleSystemsSpawnCountFromRadius;
    float raycastHeight = 1, raycastDistance = 3; // metres

private:
    void Awake() override {
        // Activate multiplies this authored scale and not the current one, so repeated activation
        // does not compound the size.
        if (geometry) _localScale = geometry->transform.localScale();
    }

    void Activate() override {
        const auto& zone = entity().Get<DamageZoneComponent>();
        Object().transform.position(zone.position);
        _soundEffectId = CreatePlaySfx(contexts().sfx, zone.damageZoneRef->soundId.id, zone.position);
        SetShapesActive(true);
        // Shapes are scaled by the diameter. A radius of 3 gives the stain 6 by 6, with a depth
        // scale of 1.
        if (decalProjector) decalProjector->Object().transform.localScale({2 * zone.radius, 2 * zone.radius, 1});
        if (geometry) geometry->transform.localScale(_localScale * (2 * zone.radius));
        // The curve gives a fractional number, which is rounded to the nearest integer. Without an
        // object to spawn the count is 0, which also keeps SpawnColumn from using an empty handle.
        const int32_t columns =
            particleSystemsToSpawn ? std::lrint(particleSystemsSpawnCountFromRadius.Evaluate(zone.radius)) : 0;
        for (int32_t i = 0; i < columns; i++) {
            const Vector2 offset = Random::InsideUnitCircle() * zone.radius;
            // The random offset is flat, so its Y goes to the world's Z. The height comes from the
            // ray in SpawnColumn.
            SpawnColumn(zone.position + Vector3{offset.x, 0, offset.y});
        }
        // Has to come after the spawning, so that the new parts are set up as well. It also
        // replaces a factor left from an earlier activation, and Draw applies the entity's own
        // factor if it differs from 1.
        SetScale(1);
    }

    // Puts a part on each of the two highest surfaces, unless they lie close together.
    void SpawnColumn(Vector3 centre) {
        constexpr float leastDistance = 0.1f;
        std::vector<RaycastHit> hits;
        // The ray starts above the centre and its length counts from there. With a height of 1 and
        // a distance of 3, it reaches 2 metres below the centre.
        Physics::RaycastAll({centre + Vector3{0, raycastHeight, 0}, {0, -1, 0}}, raycastDistance,
            Common::LayerConsts::MoveShootColliderMask, hits);
        for (size_t i = 0; i < std::min<size_t>(hits.size(), 2); i++) {
            // Compares the second hit with the first by height alone. Hits at 2.00 and 1.95 give
            // one part, hits at 2.00 and 0.50 give two.
            if (i > 0 && std::abs(hits[i].point.y - hits[0].point.y) < leastDistance) continue;
            SceneObject& part = contexts().view.pool->GetInstance(particleSystemsToSpawn.Get(), &Object());
            part.transform.position(hits[i].point);
            part.transform.rotation({});
            _parts.push_back(&part);
        }
    }

    void Draw() override {
        Object().transform.position(entity().Get<DamageZoneComponent>().position);
        // The setup visits all children, so it runs only when the factor has changed.
        if (entity().Has<VfxScaleComponent>() && entity().Get<VfxScaleComponent>().scaleFactor != _scale)
            SetScale(entity().Get<VfxScaleComponent>().scaleFactor);
    }

    void SetScale(float scale) {
        _scale = scale;
        for (auto* configuration : Object().GetComponentsInChildren<VfxScaleConfigurationView>())
            configuration->Setup(scale);
    }

    Async<> DeactivateAsync() override {
        // Searches again at each call, as the children may change while the coroutine waits for
        // the next frame.
        const auto systems = [this] { return Object().GetComponentsInChildren<ParticleSystem>(); };
        for (ParticleSystem* system : systems()) system->Stop();
        // The wait also ends once the view has lost its contexts, so it cannot go on for a view
        // that is no longer in use.
        while (hasContexts() && std::ranges::any_of(systems(), &ParticleSystem::IsAlive))
            co_await Application::Get().NextFrame();
    }

    void Deactivate() override {
        SetShapesActive(false);
        // The exchange empties the list, so the next activation starts without old parts. Parts
        // that no longer exist are skipped.
        for (const Handle<SceneObject>& part : std::exchange(_parts, {})) {
            if (!part) continue;
            // Detaches the part before it goes back, so that this view's searches through its
            // children no longer reach it.
            part->SetParent(nullptr);
            contexts().view.pool->Release(part.Get());
        }
        Stop(contexts().sfx, _soundEffectId);
    }

    void SetShapesActive(bool isActive) const {
        if (decalProjector) decalProjector->Object().activeSelf(isActive);
        if (geometry) geometry->activeSelf(isActive);
    }

    std::vector<Handle<SceneObject>> _parts;
    Kvd::Features::Gameplay::SFX::Context::SfxEntityId _soundEffectId;
    float _scale = 1;
    Vector3 _localScale;
};
DESCRIBED(DamageZoneFXView)
DESCRIBE(DamageZoneFXView, BASE(Component) FIELDS(decalProjector, geometry, particleSystemsToSpawn,
                               particleSystemsSpawnCountFromRadius, raycastHeight, raycastDistance))

namespace {

struct BindDamageZoneViewSystem final : BindEffectViewSystem<GameContext> {
    explicit BindDamageZoneViewSystem(Contexts& contexts)
        : BindEffectViewSystem(contexts, contexts.game.GetGroup<AllOf<DamageZoneComponent>>()) {}

    String FindPath(GameEntity zone) override {
        // The path comes from the zone's record, so different kinds of zone can have different
        // views. Without a record the path is empty.
        const Ref<DamageZoneRef> record = zone.Get<DamageZoneComponent>().damageZoneRef;
        return record ? record->viewPath : String();
    }
};
const MatchSystem<BindDamageZoneViewSystem> bindDamageZoneViewSystem;

} // namespace

} // namespace Gameplay::VFXs
