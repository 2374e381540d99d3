#include "Animation/Animator.h"
#include "Combat/Projectiles/Ballistics.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Projectiles.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Core/Views/BotKindAnimations.h"
#include "Core/Views/FollowViews.h"
#include "Core/Views/IThirdPersonView.h"
#include "Models/Figure.h"
#include "Physics/Collider.h"
#include "Presentation/Vfx/BindEffectViewSystem.h"
#include "Records/Damage.h"
#include "Scene/Application.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Elemental::Runtime::Presentation {

// Returns the object that the character's shield surrounds; none while that is missing.
static Handle<SceneObject> ShieldRootOf(GameEntity character) {
    if (character.Has<CharacterWithShieldRootComponent>())
        return character.Get<CharacterWithShieldRootComponent>().characterWithShieldRoot->shieldRoot();
    return character.Has<TransformComponent>() ? character.Get<TransformComponent>().transform : nullptr;
}

// Not used by the game.
struct ElementalShieldFollowTransformPositionView final : LinkedView<GameEntity> {
    void Draw() override {
        if (const Handle<SceneObject> root = ShieldRootOf(entity()))
            Object().transform.position(root->transform.position());
    }
};
DESCRIBED(ElementalShieldFollowTransformPositionView)
DESCRIBE(ElementalShieldFollowTransformPositionView, BASE(Component))

// The base of shields: they rise, answer to hits, and break. The animator on the object is optional.
class ElementalShieldView : public LinkedView<GameEntity>, public Game::View::IDeactivateAsyncView {
public:
    String activateTriggerName, deactivateTriggerName, hitTriggerName, inactiveStateName;
    String hitEffect; // the template of the mark that a hit leaves

protected:
    // Returns the point at which the shot met the shield, and the normal there.
    virtual std::optional<Ray> GetIntersection(const ElementalDamageEventData& damage) const = 0;

    void Activate() override {
        const auto& shield = entity().Get<ElementalShieldComponent>();
        _previousHp = shield.hp;
        _visualRef = shield.visualRef;
        SetTrigger(activateTriggerName);
    }

    void Draw() override {
        if (const Handle<SceneObject> root = ShieldRootOf(entity())) _shieldPosition = root->transform.position();
        const EntityId id = entity().Get<EntityIdComponent>().id;
        for (const EventsEntity event : Events<ElementalDamageEventComponent>())
            if (const auto& damage = event.Get<ElementalDamageEventComponent>().data; damage.targetEntityId == id)
                ShowHit(damage);
        if (IsTargetOf<ElementalShieldPassThroughEventComponent>(id)) Play(_visualRef->passThroughSound);
        if (const float hp = entity().Get<ElementalShieldComponent>().hp; hp > 0 && hp < _previousHp) {
            _previousHp = hp;
            SetTrigger(hitTriggerName);
            Play(_visualRef->damageSound);
        }
        if (IsTargetOf<ElementalShieldRestoredEventComponent>(id)) Play(_visualRef->restoreSound);
    }

private:
    Async<> DeactivateAsync() final {
        Play(_visualRef->destroySound);
        SetTrigger(deactivateTriggerName);
        const Handle<Animator> animator = Object().GetComponent<Animator>();
        while (hasContexts() && animator && animator->CurrentState().name != AnimatorName(inactiveStateName).hash)
            co_await Application::Get().NextFrame();
    }

    template<class Event> EventsGroup Events() const {
        return contexts().events.GetGroup<AllOf<Event>, NoneOf<InactiveComponent>>();
    }
    template<class Event> bool IsTargetOf(EntityId id) const {
        for (const EventsEntity event : Events<Event>())
            if (event.Get<Event>().targetId == id) return true;
        return false;
    }
    void ShowHit(const ElementalDamageEventData& damage) const {
        if (const std::optional<Ray> hit = GetIntersection(damage))
            VfxEntityFactory(contexts().vfx).Play(hitEffect, hit->origin, nullptr, hit->direction);
    }
    void SetTrigger(const String& name) const {
        if (auto* animator = Object().GetComponent<Animator>()) animator->Set(name, true);
    }
    void Play(const SoundAssetId& sound) const { CreatePlaySfx(contexts().sfx, sound.id, _shieldPosition); }

    float _previousHp = 0;
    Ref<ElementalShieldVisualRef> _visualRef;
    Vector3 _shieldPosition;
};
DESCRIBED(ElementalShieldView)
DESCRIBE(ElementalShieldView,
    BASE(Component) FIELDS(activateTriggerName, deactivateTriggerName, hitTriggerName, inactiveStateName, hitEffect))

// A bubble. Not used by the game.
struct ElementalShieldSphereView final : ElementalShieldView {
    Vector3 center;   // in its object
    float radius = 1; // times the object's scale

    std::optional<Ray> GetIntersection(const ElementalDamageEventData& damage) const override {
        const Matrix& toWorld = Object().transform.LocalToWorld();
        return ::Gameplay::RayIntersectsSphere(
            damage.shootRay, toWorld.TransformPoint(center), radius * Length(toWorld.Column(0)));
    }
};
DESCRIBED(ElementalShieldSphereView)
DESCRIBE(ElementalShieldSphereView, BASE(ElementalShieldView) FIELDS(center, radius))

enum class HitPointCalculationTechnic : int32_t { AlongHitNormal, AlongShotNormal };
DESCRIBED(HitPointCalculationTechnic)
DESCRIBE(HitPointCalculationTechnic, VALUES(AlongHitNormal, AlongShotNormal))

// A second skin: a figure whose bones follow those of the same name in the character. Without a model of its own it
// takes the character's.
class ElementalShieldSkinView final : public ElementalShieldView {
public:
    Handle<Figure> figure;
    HitPointCalculationTechnic hitCalculationTechnic{};
    float shieldThickness = 0; // metres

private:
    void Awake() override { _hasOwnModel = bool(figure->model); }

    void Activate() override {
        ElementalShieldView::Activate();
        const auto bodies =
            entity().Has<ThirdPersonViewComponent>()
                ? entity().Get<ThirdPersonViewComponent>().view->rootGameObject().GetComponentsInChildren<Figure>()
                : std::vector<Figure*>();
        if (bodies.empty())
            throw InvalidOperationException(
                Format("Entity {0} do not contain {1}", entity().CreationIndex(), "IThirdPersonView"));
        if (!_hasOwnModel) TakeModelOf(*bodies[0]);
        for (int32_t i = 0; const auto& bone : figure->model->data.bones) {
            SceneObject* original = bodies[0]->Find(bone.name);
            if (!original) throw InvalidOperationException("Cannot find shield bone '" + bone.name + "'");
            _bones.emplace_back(original, figure->objects[i++]);
        }
    }

    void TakeModelOf(const Figure& body) const {
        figure->model = body.model;
        figure->BuildChildren();
        for (Collider* collider : figure->Object().GetComponentsInChildren<Collider>()) collider->enabled(false);
    }

    // After the animations, so that the skin doesn't trail the body by a frame.
    void OnEnable() override {
        _frames = Application::Get().Frames(Phase::LateUpdate).Subscribe([this](float) {
            for (const auto& [original, copy] : _bones)
                if (original)
                    copy->transform.PlaceInWorld(original->transform.LocalToWorld(), original->transform.rotation());
        });
    }
    void OnDisable() override { _frames = {}; }
    void Deactivate() override { _bones.clear(); }

    std::optional<Ray> GetIntersection(const ElementalDamageEventData& damage) const override {
        const Vector3 normal = hitCalculationTechnic == HitPointCalculationTechnic::AlongHitNormal
                                   ? damage.hitNormal
                                   : -Normalize(damage.shootRay.direction);
        return Ray{damage.hitPosition + normal * shieldThickness, normal};
    }

    bool _hasOwnModel = false;
    std::vector<std::pair<Handle<SceneObject>, Handle<SceneObject>>> _bones;
    Disposable _frames;
};
DESCRIBED(ElementalShieldSkinView)
DESCRIBE(ElementalShieldSkinView, BASE(ElementalShieldView) FIELDS(figure, hitCalculationTechnic, shieldThickness))

namespace {

struct BindElementalShieldViewSystem final : BindEffectViewSystem<GameContext> {
    explicit BindElementalShieldViewSystem(Contexts& contexts)
        : BindEffectViewSystem(contexts, contexts.game.GetGroup<AllOf<ElementalShieldComponent>>()) {}

    String FindPath(GameEntity character) override {
        const Ref<ElementalShieldVisualRef> visual = character.Get<ElementalShieldComponent>().visualRef;
        return visual ? visual->prefabPath : String();
    }
    bool IsVisible(GameEntity character) override {
        return !character.Has<DeadComponent>() && character.Has<ElementalShieldComponent>() &&
               character.Get<ElementalShieldComponent>().hp > 0;
    }
};
const MatchSystem<BindElementalShieldViewSystem> bindElementalShieldViewSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Elemental::Runtime::Presentation
