#include "Bots/Spawning/BotView.h"

#include "Bots/Mind/BotHelpers.h"
#include "Bots/Views/BotCharacterFX.h"
#include "Combat/Characters/CharacterBody.h"
#include "Combat/Movement/CharacterContacts.h"
#include "Core/Animators/AnimationStatesManager.h"
#include "Core/Components/Drops.h"
#include "Core/Events/IDropItemInfo.h"
#include "Core/Lifetime/EntityObjects.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/DeathViews.h"
#include "Core/Views/IDetachablePartsView.h"
#include "Core/Views/IThirdPersonView.h"
#include "Core/Views/LaserMagnitude.h"
#include "Core/Views/ThroughWalls.h"
#include "Core/Views/ViewParts.h"
#include "Records/Bots.h"
#include "Records/Projectiles.h"

namespace Gameplay {

namespace {

template<class C, class T> void Collect(GameEntity bot, SceneObject& view, Handle<T> C::* handle) {
    T* found = view.GetComponent<T>();
    if (const auto* listed = view.GetComponent<ViewBehaviours>())
        for (const Handle<Component>& behaviour : listed->behaviours)
            if (!found && behaviour) found = behaviour->As<T>();
    if (found) bot.Add<C>().*handle = found;
}

void CollectComponents(GameEntity bot, SceneObject& view) {
    Collect(bot, view, &BaseBotAnimationComponent::baseBotAnimation);
    Collect(bot, view, &MoveAnimationComponent::moveAnimation);
    Collect(bot, view, &WanderAnimationComponent::wanderAnimation);
    Collect(bot, view, &RotateAnimationComponent::rotateAnimation);
    Collect(bot, view, &SpitAttackAnimationComponent::spitAttackAnimation);
    Collect(bot, view, &SpitAttackExtendedAnimationComponent::spitAttackExtendedAnimation);
    Collect(bot, view, &MeleeAnimationComponent::meleeAnimation);
    Collect(bot, view, &MeleeExtendedAnimationComponent::meleeExtendedAnimation);
    Collect(bot, view, &ExplodeAnimationComponent::explodeAnimation);
    Collect(bot, view, &EnragedAnimationComponent::enragedAnimation);
    Collect(bot, view, &CharacterBodyHitAnimationComponent::characterBodyHitAnimation);
    Collect(bot, view, &ShooterAnimationComponent::shooterAnimation);
    Collect(bot, view, &CharacterAimingComponent::characterAiming);
    Collect(bot, view, &CharacterAimingWithMuzzleComponent::characterAimingWithMuzzle);
    Collect(bot, view, &DeathAnimationComponent::deathAnimation);
    Collect(bot, view, &DeathFXComponent::deathFX);
    Collect(bot, view, &SummonerAnimationComponent::summonerAnimation);
    Collect(bot, view, &ZyborgAnimationComponent::zyborgAnimation);
    Collect(bot, view, &SuperZyborgAnimationComponent::superZyborgAnimation);
    Collect(bot, view, &TheThingAnimationComponent::theThingAnimation);
    Collect(bot, view, &FlyingMenaceAnimationComponent::flyingMenaceAnimation);
    Collect(bot, view, &BruteSniperAnimationComponent::bruteSniperAnimation);
    Collect(bot, view, &ScorpViewComponent::scorpView);
    Collect(bot, view, &ScorpyViewComponent::scorpyView);
    Collect(bot, view, &DodgeAnimationComponent::dodgeAnimation);
    Collect(bot, view, &PukerAnimationComponent::pukerAnimation);
    Collect(bot, view, &FireSpitterAnimationComponent::fireSpitterAnimation);
    Collect(bot, view, &PouncerAnimationComponent::pouncerAnimation);
    Collect(bot, view, &BufferAnimationComponent::bufferAnimation);
    Collect(bot, view, &LadyAnimationComponent::ladyAnimation);
    Collect(bot, view, &CharacterWithAttackIndicatorComponent::characterWithAttackIndicator);
    Collect(bot, view, &CharacterWithShieldRootComponent::characterWithShieldRoot);
    Collect(bot, view, &DetachablePartsViewComponent::detachablePartsView);
    Collect(bot, view, &AnimationStatesManagerComponent::animationStatesManager);
    Collect(bot, view, &DropItemInfoComponent::dropItemInfo);
    Collect(bot, view, &LaserMagnitudeComponent::magnitude);
    Collect(bot, view, &ThirdPersonViewComponent::view);
    Collect(bot, view, &CharacterViewComponent::view);
}

// Returns the path of the effect for a lost head, or nothing for a type of bot that keeps its head.
std::optional<String> ChooseDecapitationEffect(SingletonContext& singleton, BotType type) {
    for (const Ref<BotTypePropertiesRef> properties : singleton.services().reference->GetAll<BotTypePropertiesRef>()) {
        const Ref<DecapitationEffectRef> effect = properties->decapitationEffect;
        if (properties->botType != type || !effect) continue;
        const bool isSuperior = !effect->superiorEffectPrefabPath.IsNullOrEmpty() &&
                                singleton.services().random->Value() * 100 < effect->superiorEffectProbabilityPercent;
        return isSuperior ? effect->superiorEffectPrefabPath : effect->commonEffectPrefabPath;
    }
    return std::nullopt;
}

void CollectDeathEffects(SingletonContext& singleton, GameEntity bot, SceneObject& view) {
    const GameplayCommonRef& common = *singleton.services().gameplayCommonRef;
    if (!singleton.services().config.hasGoodEffects) return;
    if (auto* dissolve = view.GetComponent<IDeathDissolveEffect>(); dissolve && common.useDeathDissolve) {
        dissolve->Init(common.deathDissolveDelay, common.deathDissolveDuration);
        bot.Add<DeathDissolveEffectComponent>(dissolve);
    }
    auto* decapitation = view.GetComponent<IDecapitationEffect>();
    if (!decapitation || !common.useDecapitation) return;
    const std::optional<String> path =
        ChooseDecapitationEffect(singleton, bot.Get<PveBotCharacterComponent>().pveBotType);
    if (path && decapitation->Init(*path)) bot.Add<DecapitationEffectComponent>(decapitation);
}

} // namespace

void AddBotView(Contexts& contexts, GameEntity bot, float scale, bool skipEmergence) {
    const String& path = bot.Get<BotComponent>().prefabName;
    SceneObject &body = *bot.Get<GameObjectComponent>().go, &view = GetPooledObject(contexts, bot, path);
    view.transform.position(body.transform.position());
    view.transform.rotation(body.transform.rotation());
    view.transform.localScale(view.transform.localScale() * scale);
    auto* owner = view.GetComponent<ViewCharacterId>();
    if (!owner || !view.GetComponent<ICharacterView>())
        throw InvalidDataException("The template " + path + " needs a ViewCharacterId and a ThirdPersonView.");
    owner->entityCharacterId = bot.Get<EntityIdComponent>().id;

    OutlineThroughWalls(view, OutlineKind::None);
    CollectComponents(bot, view);
    CollectDeathEffects(contexts.singleton, bot, view);
    if (auto* sounds = view.GetComponent<BotCharacterFX>()) {
        sounds->Init(contexts);
        bot.Add<BotCharacterSFXComponent>(sounds);
    }
    if (auto* animation = FindHeld(bot, &BaseBotAnimationComponent::baseBotAnimation)) animation->SetAnimationSpeed(1);
    if (auto* animation = FindHeld(bot, &MoveAnimationComponent::moveAnimation)) {
        bot.Add<AnimationMoveCacheDataComponent>(body.transform.position());
        if (skipEmergence) animation->SkipEmergence();
    }
    if (auto* brute = FindHeld(bot, &BruteSniperAnimationComponent::bruteSniperAnimation))
        brute->InitShield(contexts.singleton.services().gameplayCommonRef->deathDissolveMaterialPath);
    if (auto* pouncer = FindComponent<PouncerAnimationComponent>(bot)) {
        pouncer->groundNormal = &body.AddComponent<CharacterGroundNormal>();
        pouncer->currentNormal = {0, 1, 0};
    }
    bot.Set<EmergingComponent>(!skipEmergence && bot.Has<AnimationStatesManagerComponent>());
}

} // namespace Gameplay
