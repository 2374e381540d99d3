// The views of what flies or lies in wait, and the systems that choose their templates.
#include "Combat/Characters/CharacterEntityController.h"
#include "Combat/Skills/IFlameBallController.h"
#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Skills.h"
#include "Core/Configurations/ProjectileConfiguration.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Views/IFirstPersonView.h"
#include "Core/Views/LinkedView.h"
#include "Particles/ParticleSystem.h"
#include "Particles/RibbonRenderer.h"
#include "Presentation/Vfx/BindEffectViewSystem.h"
#include "Records/Projectiles.h"
#include "Records/Skills.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Missile::Presentation {

// Follows its entity and plays all its particles. When the entity is gone, the body is hidden and the particles that
// are under way fade out.
struct ProjectileView : LinkedView<GameEntity>, Game::View::IDeactivateAsyncView {
    Handle<SceneObject> body;    // may be none
    float lifetimeAfterStop = 1; // seconds

    void Activate() override {
        if (body) body->activeSelf(true);
        Draw();
        for (ParticleSystem* particles : Object().GetComponentsInChildren<ParticleSystem>()) {
            particles->Clear();
            particles->Play();
        }
        for (TrailRenderer* trail : Object().GetComponentsInChildren<TrailRenderer>()) trail->Clear();
    }

    Async<> DeactivateAsync() override {
        if (body) body->activeSelf(false);
        for (ParticleSystem* particles : Object().GetComponentsInChildren<ParticleSystem>()) particles->Stop();
        for (float remaining = lifetimeAfterStop; remaining > 0 && hasContexts();
            remaining -= Application::Get().GetTime().delta)
            co_await Application::Get().NextFrame();
    }

protected:
    void Place(Vector3 position, const Quaternion& rotation) const {
        Object().transform.position(position);
        Object().transform.rotation(rotation);
    }
};
DESCRIBED(ProjectileView)
DESCRIBE(ProjectileView, BASE(Component) FIELDS(body, lifetimeAfterStop))

// For a missile or a mine.
struct MissileView : ProjectileView {
    void Draw() override {
        if (!entity().Has<PositionComponent>()) return;
        const Vector3 position = entity().Get<PositionComponent>().position;
        Place(position, entity().Has<RotationComponent>() ? entity().Get<RotationComponent>().rotation : Quaternion());
        // A body around the hero's camera would hide everything: that of a large missile in the frame of its hit, and
        // that of his own shot, which starts at his eyes when somebody stands right at the muzzle.
        if (body && entity().Has<MissileComponent>())
            body->activeSelf(!entity().Get<MissileComponent>().hasCollided && !IsShotAtEyes(position));
    }

private:
    bool IsShotAtEyes(Vector3 position) const {
        constexpr float clearance = 0.75f; // in metres; muzzles are farther away
        return entity().Has<WeaponShotDataComponent>() &&
               Distance(::Gameplay::GetLookRay(::Gameplay::GetActiveCharacter(contexts().game)).origin, position) <
                   clearance;
    }
};
DESCRIBED(MissileView)
DESCRIBE(MissileView, BASE(ProjectileView))

// The particles that follow a missile, when they are a template of their own. Not used by the game.
struct MissileFXView final : MissileView {
    MissileFXView() { lifetimeAfterStop = 5; }
};
DESCRIBE(MissileFXView, BASE(MissileView))

// A grenade's body moves in physics steps only, so the view moves on between them.
struct GrenadeView : ProjectileView {
    void Activate() override {
        _step = -1;
        ProjectileView::Activate();
    }

    void Draw() override {
        if (!entity().Has<TransformComponent>() || !entity().Get<TransformComponent>().transform) return;
        const Transform& simulated = entity().Get<TransformComponent>().transform->transform;
        const Time& time = Application::Get().GetTime();
        if (_step != time.fixed) _from = _step < 0 ? simulated.position() : _to;
        _step = time.fixed;
        _to = simulated.position();
        const auto share = static_cast<float>(std::clamp((time.scaled - time.fixed) / time.fixedStep, 0.0, 1.0));
        Place(_from + (_to - _from) * share, simulated.rotation());
    }

private:
    double _step = -1; // the time of the last physics step that it has seen
    Vector3 _from, _to;
};
DESCRIBED(GrenadeView)
DESCRIBE(GrenadeView, BASE(ProjectileView))

// Flames that are held back in flight burst out as soon as the ball touches something.
struct FlameBallView final : GrenadeView {
    List<Handle<ParticleSystem>> tunableFxs;
    float startDelay = 0.25f; // seconds for which they are held back

    void Activate() override {
        GrenadeView::Activate();
        _delayLeft = startDelay;
        for (const Handle<ParticleSystem>& flames : tunableFxs) flames->Stop();
    }
    void Draw() override {
        GrenadeView::Draw();
        const bool hasCollided =
            entity().Has<FlameBallComponent>() && entity().Get<FlameBallComponent>().controller->hasCollidedLastFrame();
        _delayLeft = hasCollided ? 0 : _delayLeft - Application::Get().GetTime().delta;
        if (_delayLeft > 0) return;
        for (const Handle<ParticleSystem>& flames : tunableFxs) flames->Play();
    }

private:
    float _delayLeft = 0;
};
DESCRIBE(FlameBallView, BASE(GrenadeView) FIELDS(tunableFxs, startDelay))

// The jet at the flamethrower's muzzle.
struct FlameView final : ProjectileView {
    String soundId;

    void Activate() override {
        ProjectileView::Activate();
        if (!soundId.IsNullOrEmpty()) _sound = CreatePlaySfx(contexts().sfx, soundId);
    }
    void Draw() override {
        if (!entity().Has<FirstPersonViewComponent>()) return;
        const Vector3 muzzle = entity().Get<FirstPersonViewComponent>().firstPersonView->firePosition();
        Place(muzzle, Quaternion::LookRotation(entity().Get<AimPointComponent>().worldPosition - muzzle));
    }
    Async<> DeactivateAsync() override {
        Stop(contexts().sfx, std::exchange(_sound, {}));
        return ProjectileView::DeactivateAsync();
    }

private:
    SFX::Context::SfxEntityId _sound;
};
DESCRIBED(FlameView)
DESCRIBE(FlameView, BASE(ProjectileView) FIELDS(soundId))

struct FlameBallCollisionView final : ProjectileView {
    void Activate() override {
        const IFlameBallController& ball = *entity().Get<FlameBallComponent>().controller;
        Place(ball.collisionPoint(), Quaternion::LookRotation(ball.collisionNormal()));
        ProjectileView::Activate();
    }
};
DESCRIBED(FlameBallCollisionView)
DESCRIBE(FlameBallCollisionView, BASE(ProjectileView))

namespace {

template<class Shown> struct BindProjectileViewSystem : BindEffectViewSystem<GameContext> {
    explicit BindProjectileViewSystem(Contexts& contexts)
        : BindEffectViewSystem(contexts, contexts.game.GetGroup<AllOf<Shown>>()) {}

    virtual String PathOf(const Shown& shown) = 0;
    String FindPath(GameEntity entity) final { return entity.Has<Shown>() ? PathOf(entity.Get<Shown>()) : String(); }
    bool IsVisible(GameEntity entity) override { return entity.Has<Shown>(); }
};

struct BindMissileViewSystem final : BindProjectileViewSystem<MissileComponent> {
    using BindProjectileViewSystem::BindProjectileViewSystem;
    String PathOf(const MissileComponent& missile) override { return missile.missilePrefabName; }
};
const MatchSystem<BindMissileViewSystem> bindMissileViewSystem;

struct BindMissileFXViewSystem final : BindProjectileViewSystem<MissileFXComponent> {
    using BindProjectileViewSystem::BindProjectileViewSystem;
    String PathOf(const MissileFXComponent& trail) override { return trail.missileFXPath; }
};
const MatchSystem<BindMissileFXViewSystem> bindMissileFXViewSystem;

struct BindGrenadeViewSystem final : BindProjectileViewSystem<ProjectileComponent> {
    using BindProjectileViewSystem::BindProjectileViewSystem;
    String PathOf(const ProjectileComponent& grenade) override {
        return grenade.projectileConfig->projectileRef->viewPath;
    }
};
const MatchSystem<BindGrenadeViewSystem> bindGrenadeViewSystem;

struct BindMineViewSystem final : BindProjectileViewSystem<MineComponent> {
    using BindProjectileViewSystem::BindProjectileViewSystem;
    String PathOf(const MineComponent& mine) override { return mine.mineConfig->minePropertiesRef->viewPath; }
};
const MatchSystem<BindMineViewSystem> bindMineViewSystem;

struct BindFlameViewSystem final : BindProjectileViewSystem<FlamethrowerSkillComponent> {
    using BindProjectileViewSystem::BindProjectileViewSystem;
    String PathOf(const FlamethrowerSkillComponent& skill) override { return skill.attackRef->flamePrefab; }
    bool IsVisible(GameEntity hero) override {
        return hero.Has<FlamethrowerSkillComponent>() && !hero.Has<PlayerDeathReviveProcessComponent>() &&
               !hero.Has<DeadComponent>() && !AreHandsHidden(_contexts.game) &&
               hero.Get<FlamethrowerSkillComponent>().state == FlamethrowerState::Working;
    }
};
const MatchSystem<BindFlameViewSystem> bindFlameViewSystem;

struct BindFlameBallViewSystem final : BindProjectileViewSystem<FlameBallComponent> {
    using BindProjectileViewSystem::BindProjectileViewSystem;
    String PathOf(const FlameBallComponent& ball) override {
        return ball.flamethrowerData ? ball.flamethrowerData->attackRef->flameBallPrefab : String();
    }
};
const MatchSystem<BindFlameBallViewSystem> bindFlameBallViewSystem;

struct BindFlameBallCollisionViewSystem final : BindProjectileViewSystem<FlameBallComponent> {
    using BindProjectileViewSystem::BindProjectileViewSystem;
    String PathOf(const FlameBallComponent& ball) override {
        return ball.flamethrowerData ? ball.flamethrowerData->attackRef->flameBallCollisionPrefab : String();
    }
    bool IsVisible(GameEntity ball) override {
        return ball.Has<FlameBallComponent>() && ball.Get<FlameBallComponent>().controller->hasCollidedLastFrame();
    }
};
const MatchSystem<BindFlameBallCollisionViewSystem> bindFlameBallCollisionViewSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Missile::Presentation
