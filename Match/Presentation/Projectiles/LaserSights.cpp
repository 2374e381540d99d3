// The laser sights of aiming bots: a beam, a flare on the screen when it falls on the player's face, and a sound.
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Views/BotAnimations.h"
#include "Core/Views/IFirstPersonView.h"
#include "Core/Views/LinkedView.h"
#include "Diagnostics/Log.h"
#include "Particles/RibbonRenderer.h"
#include "Physics/Casts.h"
#include "Presentation/Vfx/BindEffectViewSystem.h"
#include "Records/Bots.h"
#include "Render/Camera.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Numbers.h"
#include "Utils/Scene/LayerConsts.h"

namespace Kvd::Features::Gameplay::LaserView {

enum class LaserColorType : int32_t { Sniper, Rocket };
DESCRIBE(LaserColorType, VALUES(Sniper, Rocket))

// Shows one of its parts in one colour for each mode of the laser: Tease, then Ready.
struct BaseLaserView : LinkedView<GameEntity> {
    List<Handle<SceneObject>> parts;
    Map<LaserColorType, List<Color>> colors; // by mode

    void Activate() final {
        const bool isRocket = entity().Has<BotComponent>() &&
                              entity().Get<BotComponent>().config->botPrototypeRef->pveBotType == BotType::Rocket;
        SetColorMode(isRocket ? LaserColorType::Rocket : LaserColorType::Sniper);
        Draw();
    }

    void Draw() final {
        const auto& laser = entity().Get<LaserLineComponent>();
        for (int32_t mode = 0; mode < parts.Count(); mode++)
            parts[mode]->activeSelf(
                laser.isVisible && mode == static_cast<int32_t>(laser.mode) && DrawLaser(laser, RendererOf(mode)));
    }

protected:
    // Returns whether to show the part.
    virtual bool DrawLaser(const LaserLineComponent& laser, LineRenderer& renderer) = 0;

private:
    LineRenderer& RendererOf(int32_t mode) const { return parts[mode]->RequireComponent<LineRenderer>(); }

    void SetColorMode(LaserColorType type) const {
        const List<Color>* found = colors.Find(type);
        if (!found)
            LOG(Error, "LaserFlareView colors for {0} not found", TypeOf<LaserColorType>().NameOf(int32_t(type)));
        for (int32_t mode = 0; found && mode < std::min(parts.Count(), found->Count()); mode++)
            RendererOf(mode).color = (*found)[mode];
    }
};
DESCRIBED(BaseLaserView)
DESCRIBE(BaseLaserView, BASE(Component) FIELDS(parts, colors))

struct LaserLineView final : BaseLaserView {
    bool DrawLaser(const LaserLineComponent& laser, LineRenderer& line) override {
        line.positions.Clear();
        line.positions.Add(laser.posA);
        line.positions.Add(laser.posB);
        return true;
    }
};
DESCRIBED(LaserLineView)
DESCRIBE(LaserLineView, BASE(BaseLaserView))

// The flare hangs just in front of the camera, and is largest in the middle of the screen.
struct LaserFlareView final : BaseLaserView {
    float scaleMaxCoef = 1;

    bool DrawLaser(const LaserLineComponent& laser, LineRenderer& sprite) override {
        constexpr float depth = 0.5f; // metres
        const Vector3 point = laser.cameraViewPortPos;
        const float strength = Clamp01(1 - Length(Vector2{point.x - 0.5f, point.y - 0.5f}));
        const GameEntity player = GetActiveCharacter(contexts().game);
        if (!laser.isFlareVisible || strength == 0 || point.z <= 0 || !player.Has<CameraComponent>()) return false;
        const Camera& camera = *player.Get<CameraComponent>().camera;
        const float halfSize = (1 + strength * (std::max(1.f, scaleMaxCoef) - 1)) * _baseSize / 2;
        const Vector3 center = camera.ViewportToWorld({point.x, point.y, depth});
        const Vector3 up = camera.Object().transform.rotation() * Vector3{0, halfSize, 0};
        sprite.width = 2 * halfSize;
        sprite.positions.Clear();
        sprite.positions.Add(center - up);
        sprite.positions.Add(center + up);
        return true;
    }

private:
    static constexpr float _baseSize = 0.08f; // metres
};
DESCRIBED(LaserFlareView)
DESCRIBE(LaserFlareView, BASE(BaseLaserView) FIELDS(scaleMaxCoef))

// Plays a sound when the bot is about to fire: the player may have his back to it. A bot that loses him before the shot
// is soon ready again, and is heard again only after a pause.
struct LaserSoundView final : LinkedView<GameEntity> {
    String sound;

    void Activate() override {
        _mode = LaserMode::None;
        _pauseLeft = 0;
    }
    void Draw() override {
        const LaserMode mode = entity().Get<LaserLineComponent>().mode;
        _pauseLeft -= Application::Get().GetTime().delta;
        if (std::exchange(_mode, mode) == mode || mode != LaserMode::Ready || _pauseLeft > 0) return;
        _pauseLeft = 2;
        CreatePlaySfx(contexts().sfx, sound, ::Gameplay::GetPosition(entity()));
    }

private:
    LaserMode _mode = LaserMode::None;
    float _pauseLeft = 0; // seconds
};
DESCRIBED(LaserSoundView)
DESCRIBE(LaserSoundView, BASE(Component) FIELDS(sound))

namespace {

class UpdateLaserSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity bot : _bots) {
            auto& laser = bot.Get<LaserLineComponent>();
            laser.isVisible = laser.isFlareVisible = false;
            if (laser.mode != LaserMode::None && bot.Has<ShooterAnimationComponent>() && !bot.Has<DeadComponent>())
                Aim(bot, laser);
        }
    }

private:
    void Aim(GameEntity bot, LaserLineComponent& laser) const {
        constexpr float freeLength = 50; // of a beam that hits nothing, in metres
        const ICharacterShooterAnimation& weapon = *bot.Get<ShooterAnimationComponent>().shooterAnimation;
        const Ray ray = {weapon.beamRaycastPosition(), weapon.muzzleForward()};
        const RaycastHit hit =
            Physics::Raycast(ray, bot.Get<BotComponent>().config->attacks.GetValue(AttackParams::attackRangeMax),
                Common::LayerConsts::WeaponShootMask);
        const std::optional<Vector3> flare =
            hit.collider ? CheckFirstPersonFlash(hit.point, ray.direction) : std::nullopt;
        laser.posA = weapon.beamPosition();
        laser.posB = hit.collider ? hit.point : ray.origin + ray.direction * freeLength;
        laser.cameraViewPortPos = flare.value_or(Vector3());
        laser.isFlareVisible = flare.has_value();
        laser.isVisible = flare || Dot(laser.posB - laser.posA, ray.direction) > 0;
    }

    // Returns the flare's place in the viewport, when the beam ends near the player's eyes.
    std::optional<Vector3> CheckFirstPersonFlash(Vector3 point, Vector3 direction) const {
        const GameplayCommonRef& common = *_contexts.singleton.services().gameplayCommonRef;
        for (const GameEntity player : _players) {
            const IFirstPersonView& view = *player.Get<FirstPersonViewComponent>().firstPersonView;
            if (Distance(view.viewPosition(), point) >= std::sqrt(5.f) || !view.viewCamera()) continue;
            const Vector3 seen = view.viewCamera()->WorldToViewport(point);
            if (seen.z > view.viewCamera()->nearClipPlane && seen.x >= 0 && seen.x <= 1)
                return Vector3{
                    0.5f + std::copysign(std::min(std::abs(seen.x - 0.5f), common.laserFrontLimitX), seen.x - 0.5f),
                    seen.y, seen.z};
            const bool comesFromRight = Dot(-direction, view.viewRotation() * Vector3{1, 0, 0}) >= 0;
            return Vector3{0.5f + (comesFromRight ? 1 : -1) * common.laserBackOffsetX, common.laserBackOffsetY, 3};
        }
        return {};
    }

    const GameGroup _bots = _contexts.game.GetGroup<AllOf<BotComponent, LaserLineComponent>>();
    const GameGroup _players = _contexts.game.GetGroup<AllOf<FirstPersonViewComponent>>();
};
const MatchSystem<UpdateLaserSystem> updateLaserSystem;

template<String GameplayCommonRef::* Path> struct BindLaserViewSystem : BindEffectViewSystem<GameContext> {
    explicit BindLaserViewSystem(Contexts& contexts)
        : BindEffectViewSystem(contexts, contexts.game.GetGroup<AllOf<LaserLineComponent>>()) {}

    String FindPath(GameEntity) final { return *_contexts.singleton.services().gameplayCommonRef.*Path; }
    bool IsVisible(GameEntity bot) final { return bot.Has<LaserLineComponent>(); }
};

struct BindLaserLineViewSystem final : BindLaserViewSystem<&GameplayCommonRef::laserLinePath> {
    using BindLaserViewSystem::BindLaserViewSystem;
};
const MatchSystem<BindLaserLineViewSystem> bindLaserLineViewSystem;

struct BindLaserFlareViewSystem final : BindLaserViewSystem<&GameplayCommonRef::laserFlarePath> {
    using BindLaserViewSystem::BindLaserViewSystem;
};
const MatchSystem<BindLaserFlareViewSystem> bindLaserFlareViewSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::LaserView
