#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/ShotEvents.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/CheatConfig.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Core/Views/HitViews.h"
#include "Core/Views/IFirstPersonView.h"
#include "Core/Views/IThirdPersonView.h"
#include "Diagnostics/Log.h"
#include "Models/Face.h"
#include "Presentation/Deaths/FigureEffects.h"
#include "Scene/SceneObject.h"

// How hits look and sound.
namespace Gameplay::ECS::Systems {

namespace {

class HitPresentationSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const GameEntity player = GetActiveCharacter(_contexts.game);
        for (const EventsEntity event : _hits) {
            // Hits that do no harm are not felt.
            if (event.Has<DamageEventComponent>() && !HasHurt(event)) continue;
            const auto& hit = event.Get<HitPresentationEventComponent>();
            const GameEntity shooter = _contexts.game.Find<EntityIdComponent>(hit.shooterId); // may have burst himself
            const GameEntity target = _contexts.game.Find<EntityIdComponent>(hit.targetId);
            CreatePlaySfx(
                _contexts.sfx, FindSound(hit.type, shooter, target, target && target == player), hit.position);
            if (hit.type != HitEffectType::Mechanical) Flash(target, player);
            if (!target || target != player)
                ShowEffect(hit, event.Has<HitWeaponEventComponent>() ? event.Get<HitWeaponEventComponent>()
                                                                     : HitWeaponEventComponent());
            else if (player.Has<FirstPersonViewComponent>())
                player.Get<FirstPersonViewComponent>().firstPersonView->Hit(
                    Normalize(GetPosition(player) - (shooter ? GetPosition(shooter) : hit.invokerPos)));
        }
    }

private:
    static bool HasHurt(EventsEntity damage) {
        return damage.Has<AppliedDamageComponent>() && !damage.Has<InvulnerabilityComponent>() &&
               damage.Get<AppliedDamageComponent>().damageResult.damage > 0;
    }

    static void Flash(GameEntity target, GameEntity player) {
        if (!target.Has<ThirdPersonViewComponent>() || !target.Get<ThirdPersonViewComponent>().view) return;
        const SceneObject& view = target.Get<ThirdPersonViewComponent>().view->rootGameObject();
        if (auto* flash = view.GetComponent<VFXs::HitFlash>())
            flash->Play(target.Has<BossCharacterComponent>(), Distance(GetPosition(player), GetPosition(target)));
        if (auto* face = view.GetComponent<Face>()) face->Wince();
    }

    // Bots may have sounds of their own, for what they suffer and for what they do.
    String FindSound(HitEffectType type, GameEntity shooter, GameEntity target, bool isPlayer) const {
        if (shooter.Has<BotCharacterSFXComponent>())
            if (const String sound = shooter.Get<BotCharacterSFXComponent>().sfx->DealingDamageSFX();
                !sound.IsNullOrEmpty())
                return sound;
        if (target.Has<BotCharacterSFXComponent>() && type != HitEffectType::Mechanical)
            if (const String sound = target.Get<BotCharacterSFXComponent>().sfx->HitSFX(); !sound.IsNullOrEmpty())
                return sound;
        const SoundConfig& sounds = _contexts.singleton.services().config.soundConfig;
        if (isPlayer) return sounds.playerHitSFX;
        switch (type) {
        case HitEffectType::Environment: return sounds.environmentHitSFX;
        case HitEffectType::Head: return sounds.headHitSFX;
        case HitEffectType::Body: return sounds.bodyHitSFX;
        case HitEffectType::Mechanical: return sounds.mechanicalHitSFX;
        default: return {};
        }
    }

    void ShowEffect(const HitPresentationEventComponent& hit, const HitWeaponEventComponent& weapon) {
        const VfxEntityFactory vfx(_contexts.vfx);
        const auto& services = _contexts.singleton.services();
        const GameplayCommonRef& common = *services.gameplayCommonRef;
        String effect = weapon.customVfx;
        if (effect.IsNullOrEmpty()) {
            switch (hit.type) {
            case HitEffectType::Environment:
                effect = weapon.isRicochet ? common.environmentRicochetFX : common.environmentFX;
                if (common.enableHitHoleFX && services.config.hasGoodEffects)
                    vfx.Play(common.hitHoleFX, hit.position, nullptr, hit.normal);
                break;
            case HitEffectType::Head: effect = common.bloodHeadFX; break;
            case HitEffectType::Body: effect = common.bloodFX; break;
            case HitEffectType::Mechanical: effect = common.environmentFX; break;
            case HitEffectType::Detachable:
            case HitEffectType::Empty: break;
            default:
                LOG(Warn, "Unknown HitEffectType type {0}",
                    TypeOf<HitEffectType>().NameOf(static_cast<int64_t>(hit.type)));
            }
        }
        const bool isBlood = effect == common.bloodFX || effect == common.bloodHeadFX;
        if (!isBlood || !GetCheats(_contexts.singleton).bloodDisabled)
            vfx.Play(effect, hit.position, nullptr, hit.normal);
        if (common.enableDebugHitFX) vfx.Play("Effects/DebugHit", hit.position, nullptr, hit.normal);
    }

    const EventsGroup _hits = _contexts.events.GetGroup<AllOf<HitPresentationEventComponent>>();
};
const MatchSystem<HitPresentationSystem> hitPresentationSystem;

struct PlayBodyHitAnimationSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _requests) {
            event.Set<ToDeleteComponent>(true);
            const GameEntity target =
                _contexts.game.Find<EntityIdComponent>(event.Get<PlayBodyHitAnimationEvent>().targetId);
            if (target.Has<CharacterBodyHitAnimationComponent>() && !target.Has<DeadComponent>())
                target.Get<CharacterBodyHitAnimationComponent>().characterBodyHitAnimation->PlayBodyHit();
        }
    }

private:
    const EventsGroup _requests = _contexts.events.GetGroup<AllOf<PlayBodyHitAnimationEvent>>();
};
const MatchSystem<PlayBodyHitAnimationSystem> playBodyHitAnimationSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
