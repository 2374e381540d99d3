#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Skills.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/IGameplayWindowProvider.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/ActionHands.h"
#include "Core/Views/IFirstPersonView.h"
#include "Mathematics/MathUtil.h"
#include "Records/Skills.h"

// What the player sees of his own death.
namespace Gameplay::ECS::Systems {

namespace {

IDeathHands* AsDeathHands(const Component* hands) { return hands ? hands->As<IDeathHands>() : nullptr; }

struct InitDeathHandsSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Initialize() override {
        for (const GameEntity player :
            _contexts.game.GetGroup<AllOf<ActiveCharacterComponent, FirstPersonViewComponent>>()) {
            IFirstPersonView& view = *player.Get<FirstPersonViewComponent>().firstPersonView;
            const Ref<ActionHandsRef> record = _contexts.singleton.services().gameplayCommonRef->deathHandsRef;
            if (IDeathHands* hands = AsDeathHands(view.CreateActionHandsView(record))) hands->effectActivity(false);
        }
    }
};
const MatchSystem<InitDeathHandsSystem> initDeathHandsSystem;

// Drives the hands, the HUD and the revive window from the states of the death.
class UpdatePlayerDeathReviveViewSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (_players.Count() != 1) return;
        const GameEntity player = _players.Single();
        IFirstPersonView& view = *player.Get<FirstPersonViewComponent>().firstPersonView;
        auto& shown = player.Get<PlayerDeathReviveViewStateComponent>();
        if (shown.state == DeathReviveViewState::PlayingDeath) LevelOut(view, shown.stateChangedTime);
        if (!std::exchange(shown.stateChangedProcessed, true)) Enter(player, view, shown.state);
    }

private:
    void Enter(GameEntity player, IFirstPersonView& view, DeathReviveViewState state) const {
        const auto& services = _contexts.singleton.services();
        IDeathHands* hands = AsDeathHands(view.GetCurrentActionHands());
        switch (state) {
        case DeathReviveViewState::PlayingDeath:
            hands = AsDeathHands(view.SwitchToActionHands(services.gameplayCommonRef->deathHandsRef));
            if (hands) hands->Death();
            return HideHud(true);
        case DeathReviveViewState::ReviveWait:
            return services.windowProvider->ShowReviveWindow(_contexts.singleton.options().gameplayType);
        case DeathReviveViewState::PlayingRevive:
            if (hands) hands->Revive();
            return;
        case DeathReviveViewState::Death:
            if (hands) hands->Stop();
            break;
        case DeathReviveViewState::ReviveComplete:
            if (player.Has<FlamethrowerSkillComponent>()) // it goes on where his fall has stopped it
                view.SwitchToActionHands(player.Get<FlamethrowerSkillComponent>().skillRef->skillHandsRef);
            else if (const GameEntity weapon = GetCurrentWeapon(_contexts.game, player))
                view.SwitchToWeapon(weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef->id, false);
            HideHud(false);
            break;
        }
        player.Remove<PlayerDeathReviveViewStateComponent>();
    }

    void HideHud(bool isHidden) const {
        if (const GameEntity requester = _contexts.game.GetUniqueEntity<DeathHudInvisibilityComponent>())
            requester.Set<HudInvisibilityRequestedComponent>(isHidden);
    }

    // The view looks straight ahead after half of the death animation.
    void LevelOut(IFirstPersonView& view, float startTime) const {
        const float duration = _contexts.singleton.services().gameplayCommonRef->deathAnimDuration / 2;
        const float t = duration > 0 ? Clamp01((_contexts.game.Get<TimeComponent>().time - startTime) / duration) : 0;
        Vector3 angles = view.viewRotation().EulerAngles();
        angles.x = MathUtil::WrapDegrees(angles.x) * (1 - t);
        view.viewRotation(Quaternion::Euler(angles));
    }

    const GameGroup _players =
        _contexts.game
            .GetGroup<AllOf<ActiveCharacterComponent, PlayerDeathReviveViewStateComponent, FirstPersonViewComponent>>();
};
const MatchSystem<UpdatePlayerDeathReviveViewSystem> updatePlayerDeathReviveViewSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
