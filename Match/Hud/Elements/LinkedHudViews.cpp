#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Player.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Views/BindViewSystem.h"
#include "Core/Views/LinkedView.h"
#include "Hud/Elements/HUDMain.h"
#include "Hud/Feedback/BossHUD.h"
#include "Hud/HudSystem.h"
#include "Records/Bots.h"
#include "Render/Camera.h"

#include <numbers>

// The parts of the HUD that are bound to an entity: overhead bars, indicators and counters.
namespace Gameplay::HUD {

struct OverheadDisplayElementView final : LinkedView<GameEntity> {
    void Activate() override { bars->Reset(); }

    void Draw() override {
        const GameEntity player = GetActiveCharacter(contexts().game);
        if (!player) return;
        DistanceFromPlayerSqr = GetSqrDistance(entity(), player);
        const Vector3 top =
            GetPosition(entity()) + Vector3{0, entity().Get<BotComponent>().config->botPrototypeRef->height + 0.35f, 0};
        const Vector3 pixel = player.Get<CameraComponent>().camera->WorldToScreen(top);
        SetActive(*bars, pixel.z > 0);
        Object().transform.position({pixel.x, pixel.y, 0});
        SetScale(*this, 1);
        bars->Draw(contexts(), entity());
    }

    Handle<CharacterBars> bars;
    float DistanceFromPlayerSqr = 0;
};
DESCRIBED(OverheadDisplayElementView)
DESCRIBE(OverheadDisplayElementView, BASE(Component) FIELDS(bars))

// Draws the bars of nearer bots over those of farther ones.
struct OverheadDisplayContainerView final : Component, ILateUpdate {
    void LateUpdate() override {
        _elements.clear();
        for (const auto& child : Object().Children())
            if (auto* element = child->GetComponent<OverheadDisplayElementView>()) _elements.push_back(element);
        constexpr auto distance = &OverheadDisplayElementView::DistanceFromPlayerSqr;
        if (std::ranges::is_sorted(_elements, std::greater(), distance)) return;
        std::ranges::sort(_elements, std::greater(), distance);
        for (int32_t i = 0; i < std::ssize(_elements); i++) _elements[i]->Object().siblingIndex(i);
    }

private:
    std::vector<OverheadDisplayElementView*> _elements;
};
DESCRIBED(OverheadDisplayContainerView)
DESCRIBE(OverheadDisplayContainerView, BASE(Component))

// A ring around the crosshair. It is hidden at a progress of 0.
struct ProgressRingView : LinkedView<GameEntity> {
    void Draw() final {
        const float progress =
            entity().Has<DeadComponent>() ? 0 : GetProgress(GetCurrentWeapon(contexts().game, entity()));
        Object().RequireComponent<RectTransform>().anchoredPosition({});
        SetScale(*this, 1);
        Object().RequireComponent<CanvasGroup>().alpha(progress > 0 ? 1 : 0);
        Object().FindChild("Fill")->GetComponent<Image>()->fillAmount(progress);
        if (progress > 0) Animate(progress);
    }
    virtual float GetProgress(GameEntity weapon) const = 0;
    virtual void Animate(float) {}
};

struct ReloadIndicatorView final : ProgressRingView {
    float GetProgress(GameEntity weapon) const override {
        if (!weapon.Has<WeaponReloadTimerComponent>()) return 0;
        const auto& reload = weapon.Get<WeaponReloadTimerComponent>();
        return 1 - reload.timer / reload.fullTime;
    }
    // Lights the images one after another.
    void Animate(float progress) override {
        constexpr float pi = std::numbers::pi_v<float>;
        for (int32_t i = 0; i < animatedIndicatorImages.Count(); i++) {
            const float phase = float(i) * pi / float(animatedIndicatorImages.Count());
            const float alpha = std::sin(phase - pi + (1 - progress) * animationSpeed);
            animatedIndicatorImages[i]->color({1, 1, 1, std::max(0.f, alpha)});
        }
    }

    List<Handle<Image>> animatedIndicatorImages;
    float animationSpeed = 5; // radians in one reload
};
DESCRIBED(ReloadIndicatorView)
DESCRIBE(ReloadIndicatorView, BASE(Component) FIELDS(animatedIndicatorImages, animationSpeed))

struct RunUpIndicatorView final : ProgressRingView {
    float GetProgress(GameEntity weapon) const override {
        return weapon.Has<ShootDelayProgressComponent>() ? weapon.Get<ShootDelayProgressComponent>().delayProgress : 0;
    }
};
DESCRIBED(RunUpIndicatorView)
DESCRIBE(RunUpIndicatorView, BASE(Component))

struct ChargeProgressView final : ProgressRingView {
    float GetProgress(GameEntity) const override {
        return entity().Has<ChargeProgressComponent>() ? entity().Get<ChargeProgressComponent>().chargeProgress : 0;
    }
};
DESCRIBED(ChargeProgressView)
DESCRIBE(ChargeProgressView, BASE(Component))

struct MissionTimerView final : LinkedView<GameEntity> {
    void Activate() override { SetScale(*this, 1); }
    void Draw() override {
        const auto seconds = ToIntegerLimited<int32_t>(std::ceil(entity().Get<MissionTimerComponent>().time));
        if (std::exchange(_previousValue, seconds) == seconds) return;
        label->text(FormatMinutes(seconds));
        const Color& color = seconds > runningOutTimeAmount ? baseColor : runningOutColor;
        label->color(color);
        icon->color(color);
    }

    Handle<Label> label;
    Handle<Image> icon;
    int32_t runningOutTimeAmount = 10; // seconds
    Color baseColor{1, 1, 1}, runningOutColor{1, 0, 0};

private:
    int32_t _previousValue = -1;
};
DESCRIBED(MissionTimerView)
DESCRIBE(MissionTimerView, BASE(Component) FIELDS(label, icon, runningOutTimeAmount, baseColor, runningOutColor))

struct HordePointsView final : LinkedView<GameEntity> {
    void Activate() override { SetScale(*this, 1); }
    void Draw() override {
        const int32_t points = entity().Get<HordePointsComponent>().points;
        if (std::exchange(_previousValue, points) != points) label->text(ToText(points));
    }

    Handle<Label> label;

private:
    int32_t _previousValue = -1;
};
DESCRIBED(HordePointsView)
DESCRIBE(HordePointsView, BASE(Component) FIELDS(label))

namespace {

// Shows the template at a path of the common record below a root of the HUD, for each entity with the component.
template<class Shown, String GameplayCommonRef::* Path, Handle<SceneObject> HUDMain::* Root>
struct BindHudViewSystem : BindViewSystem<GameContext> {
    explicit BindHudViewSystem(Contexts& contexts)
        : BindViewSystem(contexts, contexts.game.GetGroup<AllOf<Shown>>()), _contexts(contexts) {}

    Async<Handle<SceneObject>> FindPrefab(GameEntity, CancellationToken) final {
        return FindTemplate(FindParent() ? (*_contexts.singleton.services().gameplayCommonRef).*Path : String());
    }
    Handle<SceneObject> FindParent() final {
        const HUDEntity hud = _contexts.hUD.template GetUniqueEntity<HUDComponent>();
        return hud.Has<HudRootsComponent>() ? (*hud.Get<HudRootsComponent>().hudRoots).*Root : nullptr;
    }

    Contexts& _contexts;
};

struct BindOverheadDisplayViewSystem final
    : BindHudViewSystem<BotComponent, &GameplayCommonRef::overheadDisplayElementPath, &HUDMain::overheadRoot> {
    using BindHudViewSystem::BindHudViewSystem;

    bool IsVisible(GameEntity bot) override {
        if (bot.Has<BossCharacterComponent>() || bot.Has<DeadComponent>() || !bot.Has<HealthComponent>()) return false;
        const auto& health = bot.Get<HealthComponent>();
        return health.health < health.maxHealth ||
               (bot.Has<ElementalShieldComponent>() &&
                   bot.Get<ElementalShieldComponent>().hp < bot.Get<ElementalShieldComponent>().maxHp);
    }
};
const MatchSystem<BindOverheadDisplayViewSystem> bindOverheadDisplayViewSystem;

struct BindReloadIndicatorViewSystem final
    : BindHudViewSystem<ActiveCharacterComponent, &GameplayCommonRef::weaponReloadIndicatorPath,
          &HUDMain::indicatorRoot> {
    using BindHudViewSystem::BindHudViewSystem;
};
const MatchSystem<BindReloadIndicatorViewSystem> bindReloadIndicatorViewSystem;

struct BindRunUpIndicatorViewSystem final : BindHudViewSystem<ActiveCharacterComponent,
                                                &GameplayCommonRef::weaponRunUpIndicatorPath, &HUDMain::indicatorRoot> {
    using BindHudViewSystem::BindHudViewSystem;
};
const MatchSystem<BindRunUpIndicatorViewSystem> bindRunUpIndicatorViewSystem;

struct BindChargeProgressViewSystem final
    : BindHudViewSystem<ActiveCharacterComponent, &GameplayCommonRef::chargeProgressIndicatorPath,
          &HUDMain::indicatorRoot> {
    using BindHudViewSystem::BindHudViewSystem;
};
const MatchSystem<BindChargeProgressViewSystem> bindChargeProgressViewSystem;

struct BindMissionTimerViewSystem final
    : BindHudViewSystem<MissionTimerComponent, &GameplayCommonRef::missionTimerPath, &HUDMain::topRoot> {
    using BindHudViewSystem::BindHudViewSystem;
};
const MatchSystem<BindMissionTimerViewSystem> bindMissionTimerViewSystem;

struct BindHordePointsViewSystem final
    : BindHudViewSystem<HordePointsComponent, &GameplayCommonRef::hordePointsPath, &HUDMain::topRoot> {
    using BindHudViewSystem::BindHudViewSystem;
};
const MatchSystem<BindHordePointsViewSystem> bindHordePointsViewSystem;

} // namespace

} // namespace Gameplay::HUD
