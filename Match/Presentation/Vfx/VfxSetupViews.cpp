#include "Combat/Characters/CharacterBody.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Vfx.h"
#include "Core/Views/IThirdPersonView.h"
#include "Particles/ParticleSystem.h"
#include "Physics/Collider.h"
#include "Presentation/Vfx/ParticleShapeScales.h"
#include "Presentation/Vfx/VfxScaleConfigurationView.h"
#include "Types/Describe.h"
#include "Types/Random.h"

// Views that scale, turn and shape an effect as its entity says. Those that move the object work in PostActivate, after
// the generic view has placed it.
namespace Gameplay::VFXs {

namespace VfxData = Kvd::Features::Gameplay::Vfx::Components;

DESCRIBE(VfxScaleConfigurationView, BASE(Component) FIELDS(scaleDependency))

void VfxScaleConfigurationView::Setup(float scale) {
    _scale = scale;
    Object().transform.localScale(
        Vector3{1, 1, 1} * (scaleDependency.keys.IsEmpty() ? scale : scaleDependency.Evaluate(scale)));
}

void VfxScaleConfigurationView::PostActivate() {
    if (entity().Has<VfxData::ScaleComponent>()) Setup(entity().Get<VfxData::ScaleComponent>().scale);
}

void VfxScaleConfigurationView::Draw() {
    if (entity().Has<VfxData::ScaleComponent>() && entity().Get<VfxData::ScaleComponent>().scale != _scale)
        PostActivate();
}

// A mark on a surface: a particle that is drawn turned like its object.
struct VfxDecalView final : LinkedView<VfxEntity> {
    float offset = 0.1f; // metres off the surface

    void PostActivate() override {
        if (!entity().Has<VfxData::DirectionComponent>()) return;
        const Vector3 normal = Normalize(entity().Get<VfxData::DirectionComponent>().direction);
        Object().transform.rotation(Quaternion::LookRotation(-normal));
        Object().transform.position(Object().transform.position() + normal * offset);
    }
};
DESCRIBED(VfxDecalView)
DESCRIBE(VfxDecalView, BASE(Component) FIELDS(offset))

// Fits the shapes of its particle systems to the body that the effect is shown on. Not used by the game.
class VfxElementalShapeSizeSetupView final : public LinkedView<VfxEntity> {
public:
    List<Handle<ParticleSystem>> shapedParticles;

private:
    void Awake() override { _originalScales.Record(shapedParticles); }
    void PostActivate() override {
        if (!entity().Has<VfxData::ElementalFxTransformComponent>()) return;
        const SceneObject* body = entity().Get<VfxData::ElementalFxTransformComponent>().transform.Get();
        if (!body) return;
        Object().transform.position(body->transform.position());
        _originalScales.Apply(body->transform.localScale());
    }

    ParticleShapeScales _originalScales;
};
DESCRIBED(VfxElementalShapeSizeSetupView)
DESCRIBE(VfxElementalShapeSizeSetupView, BASE(Component) FIELDS(shapedParticles))

static void EmitFromBody(const List<Handle<ParticleSystem>>& systems, const Handle<SkinnedMeshRenderer>& body) {
    for (const Handle<ParticleSystem>& system : systems) {
        system->shape.type = ParticleShapeType::SkinnedMesh;
        system->shape.skinnedMeshRenderer = body;
    }
}

// Lets its particle systems emit from the surface of the body that the effect's entity names. Figures have no skinned
// mesh: there it is that of the hit boxes, and only as far up as leaves the face free.
class VfxShapedEffectView final : public LinkedView<VfxEntity> {
public:
    List<Handle<ParticleSystem>> shapedParticles;
    float heightShare = 0.5f; // of the hit boxes, from below

private:
    void PostActivate() override {
        using VfxData::SkinnedMeshRendererComponent;
        _parts.clear();
        if (entity().Has<SkinnedMeshRendererComponent>())
            if (const auto& body = entity().Get<SkinnedMeshRendererComponent>().skinnedMeshRenderer)
                return EmitFromBody(shapedParticles, body);
        if (const SceneObject* body = Object().Parent())
            for (Collider* part : body->GetComponentsInChildren<Collider>())
                if (part->Object().GetComponent<CharacterBodyPartInfo>()) _parts.emplace_back(part);
        Draw();
    }

    // Each frame has another place.
    void Draw() override {
        std::erase_if(_parts, [](const Handle<Collider>& part) { return !part; });
        if (_parts.empty()) return;
        Aabb body = Aabb::Empty();
        for (const Handle<Collider>& part : _parts) body.Add(part->Bounds());
        const float top = std::lerp(body.min.y, body.max.y, heightShare);
        for (const Handle<ParticleSystem>& system : shapedParticles)
            for (int32_t tries = 0; tries < 10; tries++) {
                const Vector3 point =
                    PickOnSide(_parts[Random::Range(0, static_cast<int32_t>(_parts.size()))]->Shape());
                if (point.y > top) continue;
                system->shape.position = system->Object().transform.WorldToLocal().TransformPoint(point);
                break;
            }
    }

    static Vector3 PickOnSide(const Physics::RoundedBox& box) {
        const auto anywhere = [&](float halfSize) { return Random::Range(-1.f, 1.f) * (halfSize + box.radius); };
        Vector3 point{anywhere(box.halfSize.x), anywhere(box.halfSize.y), anywhere(box.halfSize.z)};
        if (Random::Value() < 0.5f)
            point.x = std::copysign(box.halfSize.x + box.radius, point.x);
        else
            point.z = std::copysign(box.halfSize.z + box.radius, point.z);
        return box.center + box.rotation * point;
    }

    std::vector<Handle<Collider>> _parts;
};
DESCRIBED(VfxShapedEffectView)
DESCRIBE(VfxShapedEffectView, BASE(Component) FIELDS(shapedParticles, heightShare))

// Lets its particle systems emit from the body of the target of an event that has applied an elemental effect. Not used
// by the game.
struct VfxParticleShapeSetupView final : LinkedView<EventsEntity> {
    List<Handle<ParticleSystem>> shapedParticles;

    void Activate() override {
        if (!entity().Has<ElementalEffectAppliedEventComponent>()) return;
        const GameEntity target =
            contexts().game.Find<EntityIdComponent>(entity().Get<ElementalEffectAppliedEventComponent>().targetId);
        if (target.Has<ThirdPersonViewComponent>())
            EmitFromBody(shapedParticles, target.Get<ThirdPersonViewComponent>().view->bodyRenderer());
    }
};
DESCRIBED(VfxParticleShapeSetupView)
DESCRIBE(VfxParticleShapeSetupView, BASE(Component) FIELDS(shapedParticles))

} // namespace Gameplay::VFXs
