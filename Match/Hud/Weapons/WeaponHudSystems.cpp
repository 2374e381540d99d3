#include "Combat/WeaponDrops/WeaponDropUtils.h"
#include "Combat/Weapons/Ammo.h"
#include "Combat/Weapons/FireConditions.h"
#include "Combat/Weapons/WeaponSlots.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Player.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/PlayTime.h"
#include "Hud/HudSystem.h"
#include "Hud/Weapons/CrosshairsView.h"
#include "Hud/Weapons/HUDWeaponButtons.h"
#include "Physics/CharacterController.h"
#include "Render/Camera.h"

// Feeds the weapon buttons, the ammunition counter and the crosshair.
namespace Gameplay::ECS::Systems {

namespace {

const WeaponConfiguration& ConfigOfWeapon(GameEntity weapon) {
    return *weapon.Get<WeaponConfigComponent>().weaponConfig;
}

// Handles events of one kind, and runs once at the start as if there had been one.
template<class Event> struct WeaponEventSystem : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity player) final {
        if (std::exchange(_isFirstPass, false) || !_events.IsEmpty()) Refresh(hud, player);
    }
    virtual void Refresh(HUDEntity hud, GameEntity player) = 0;

    const EventsGroup _events = Events<Event>();
    bool _isFirstPass = true;
};

struct Handle_UpdateWeaponButtonsEventSystem final : WeaponEventSystem<UpdateWeaponButtonsEventComponent> {
    using WeaponEventSystem::WeaponEventSystem;

    void Refresh(HUDEntity hud, GameEntity player) override {
        const auto& buttons = hud.Get<WeaponButtonsComponent>().weaponButtons->buttons;
        for (int32_t slot = 0; slot < buttons.Count(); slot++) {
            const GameEntity weapon = GetWeaponInSlot(_contexts.game, player, WeaponSlot(slot));
            buttons[slot]->SetWeapon(weapon ? ConfigOfWeapon(weapon).weaponRef : Ref<WeaponRef>());
        }
    }
};
const MatchSystem<Handle_UpdateWeaponButtonsEventSystem> handleUpdateWeaponButtonsEventSystem;

struct Handle_UpdateWeaponButtonsSelectionEventSystem final
    : WeaponEventSystem<UpdateWeaponButtonsSelectionEventComponent> {
    using WeaponEventSystem::WeaponEventSystem;

    void Refresh(HUDEntity hud, GameEntity player) override {
        hud.Get<WeaponButtonsComponent>().weaponButtons->SetSelectedSlot(
            player.Get<WeaponSlotsComponent>().currentSlot);
    }
};
const MatchSystem<Handle_UpdateWeaponButtonsSelectionEventSystem> handleUpdateWeaponButtonsSelectionEventSystem;

struct Handle_UpdateReloadButtonAmmoEventSystem final : WeaponEventSystem<UpdateReloadButtonAmmoEventComponent> {
    using WeaponEventSystem::WeaponEventSystem;

    void Refresh(HUDEntity hud, GameEntity player) override {
        for (const EventsEntity event : _events) event.Set<ToDeleteComponent>(true);
        if (const GameEntity weapon = GetCurrentWeapon(_contexts.game, player))
            hud.Get<ReloadButtonComponent>().button->SetAmmo(ConfigOfWeapon(weapon).weaponRef->ammoRef);
    }
};
const MatchSystem<Handle_UpdateReloadButtonAmmoEventSystem> handleUpdateReloadButtonAmmoEventSystem;

struct UpdateWeaponButtonsAmmoSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity player) override {
        auto& shown = hud.Get<WeaponButtonsComponent>();
        const WeaponSlot selected = player.Get<WeaponSlotsComponent>().currentSlot;
        const bool isOtherSlot = std::exchange(_shownSlot, selected) != selected;
        for (int32_t slot = 0; slot < std::ssize(shown.slotsAmmo); slot++) {
            const GameEntity weapon = GetWeaponInSlot(_contexts.game, player, WeaponSlot(slot));
            if (!weapon) continue;
            const AmmoState* stock = GetAmmoState(player, weapon);
            const std::pair ammo(weapon.Get<WeaponAmmoComponent>().ammo, stock ? stock->amount : std::nullopt);
            if (std::exchange(shown.slotsAmmo[slot], ammo) == ammo && !isOtherSlot) continue;
            shown.weaponButtons->buttons[slot]->ammo->SetAmmoAmount(ammo.first, ammo.second);
            if (WeaponSlot(slot) == selected)
                hud.Get<ReloadButtonComponent>().button->SetAmmoAmount(ammo.first, ammo.second);
        }
        const bool isOffered = bool(GetHighlightedWeaponDrop(_contexts.game));
        shown.weaponButtons->SetDropTargetSlot(isOffered ? DetermineSlotToEquipWeapon(player) : WeaponSlot::SlotsCount);
    }

    WeaponSlot _shownSlot = WeaponSlot::SlotsCount;
};
const MatchSystem<UpdateWeaponButtonsAmmoSystem> updateWeaponButtonsAmmoSystem;

struct TrackOutOfAmmoSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity, GameEntity player) override {
        player.Set<OutOfAmmoComponent>(
            !IsHeroDown(_contexts.game) && IsEmptyTotalAmmo(player, GetCurrentWeapon(_contexts.game, player)));
    }
};
const MatchSystem<TrackOutOfAmmoSystem> trackOutOfAmmoSystem;

float GetSpreadMultiplier(GameEntity weapon) {
    if (!weapon.Has<WeaponSpreadComponent>()) return 1;
    return weapon.Get<WeaponSpreadComponent>().buffMultiplier *
           weapon.Get<WeaponSpreadComponent>().timeProgressMultiplier;
}

float BlendStats(GameEntity weapon, WeaponStats from, WeaponStats to, float t) {
    return std::lerp(ConfigOfWeapon(weapon).GetValue(from), ConfigOfWeapon(weapon).GetValue(to), Clamp01(t));
}

float GetVisualSpread(GameEntity weapon, float initial) {
    return weapon.Has<WeaponVisualSpreadComponent>() ? weapon.Get<WeaponVisualSpreadComponent>().currentVisualSpread
                                                     : initial;
}

bool HasFired(const EventsGroup& shots, EntityId shooterId) {
    for (const EventsEntity shot : shots)
        if (shot.Get<WeaponShotsCountComponent>().shooterId == shooterId) return true;
    return false;
}

struct UpdateVisualShotSpreadSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity, GameEntity player) override {
        const GameEntity weapon = GetCurrentWeapon(_contexts.game, player);
        if (!weapon || !player.Has<CharacterInputComponent>() || !HasFired(_shots, IdOf(player))) return;
        const float shot = BlendStats(weapon, WeaponStats::visualSpreadShotStand, WeaponStats::visualSpreadShotMove,
            player.Get<CharacterInputComponent>().moveMagnitude);
        weapon.Replace<WeaponVisualSpreadComponent>(
            std::max(GetVisualSpread(weapon, 0), shot * GetSpreadMultiplier(weapon)));
    }

    const EventsGroup _shots = Events<WeaponShotsCountComponent>();
};
const MatchSystem<UpdateVisualShotSpreadSystem> updateVisualShotSpreadSystem;

struct UpdateCrosshairsSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity player) override {
        const GameEntity weapon = GetCurrentWeapon(_contexts.game, player);
        if (!weapon || player.Has<DeadComponent>() || !player.Has<CharacterInputComponent>()) return;
        CrosshairsView& view = *hud.Get<CrosshairsComponent>().view;
        view.SetCurrentCrosshairView(GetShape(player, weapon));
        view.SetVisibility(!IsInReloading(weapon));
        if (IsInReloading(weapon) || IsHeroDown(_contexts.game)) view.ResetCrosshairKillHit();
        const float fraction = Clamp01(MoveSpread(player, weapon) / player.Get<CameraComponent>().camera->fieldOfView);
        const float offset = std::lerp(Common().minStickDispersion, Common().maxStickDispersion, fraction);
        view.HandleSpreadChanged(std::max(std::min(offset, Common().maxVisualSpread), Common().minVisualSpread));
        view.SetHasTarget(player.Has<AimPointComponent>() && player.Get<AimPointComponent>().currentTarget.IsValid());
        for (const EventsEntity event : _damages) {
            const auto& damage = event.Get<DamageEventComponent>();
            const GameEntity target = Find(damage.targetId);
            if (damage.invokerData.entityId == IdOf(player) && target != player &&
                damage.damageSourceRef.As<WeaponRef>() && target.Has<HealthComponent>())
                view.HandleHit(target.Get<HealthComponent>().health <= 0);
        }
    }

private:
    CrosshairType GetShape(GameEntity player, GameEntity weapon) const {
        for (const GameEntity entity : _overrides) return entity.Get<OverriddenCrosshairComponent>().crosshairType;
        if (IsEmptyTotalAmmo(player, weapon) || IsCharacterFireDisabled(player)) return CrosshairType::Disabled;
        return ConfigOfWeapon(weapon).weaponRef->crosshairType;
    }

    float GetTargetSpread(GameEntity player, GameEntity weapon, float current) const {
        using enum WeaponStats;
        const auto& input = player.Get<CharacterInputComponent>();
        if (player.Has<CharacterControllerComponent>() &&
            !player.Get<CharacterControllerComponent>().controller->isGrounded())
            return ConfigOfWeapon(weapon).GetValue(visualSpreadDropDown);
        if (input.sprintTime > Common().sprintIntervalStart)
            return BlendStats(
                weapon, visualSpreadStand, visualSpreadRun, input.moveMagnitude / Common().sprintMultiplier);
        return HasFired(_shots, IdOf(player))
                   ? current
                   : BlendStats(weapon, visualSpreadStand, visualSpreadMove, input.moveMagnitude);
    }

    // Moves the weapon's visual spread towards its target, and returns it in degrees.
    float MoveSpread(GameEntity player, GameEntity weapon) const {
        const WeaponConfiguration& config = ConfigOfWeapon(weapon);
        const float current = GetVisualSpread(weapon, config.GetValue(WeaponStats::visualSpreadStand));
        const float target = GetTargetSpread(player, weapon, current) * GetSpreadMultiplier(weapon);
        const float spread =
            target > current
                ? std::min(target, current + HUD::FrameTime() * config.GetValue(WeaponStats::visualSpreadUpSpd))
                : std::max(target, current - HUD::FrameTime() * config.GetValue(WeaponStats::visualSpreadDownSpd));
        weapon.Replace<WeaponVisualSpreadComponent>(spread);
        return spread;
    }

    const GameGroup _overrides = _contexts.game.GetGroup<AllOf<OverriddenCrosshairComponent>>();
    const EventsGroup _shots = Events<WeaponShotsCountComponent>(), _damages = Events<DamageEventComponent>();
};
const MatchSystem<UpdateCrosshairsSystem> updateCrosshairsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
