#include "Combat/Characters/BotExplosion.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Core/Views/BotAnimations.h"
#include "Core/Views/DeathViews.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

// Shows the death of a bot, and deletes its body after a while.
class UpdateDeadCharacterSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity character : _dead) {
            if (character.Has<PlayDeathProgressComponent>()) {
                float& left = character.Get<PlayDeathProgressComponent>().duration;
                left -= _contexts.game.Get<TimeComponent>().deltaTime;
                if (left <= 0) character.Set<ToDeleteComponent>(true);
                continue;
            }
            if (!character.Has<ToDeleteComponent>()) StartPlayDeath(character);
            PlayDeathSFX(_contexts.sfx, character, false);
        }
    }

private:
    void StartPlayDeath(GameEntity character) const {
        const GameplayCommonRef& common = *_contexts.singleton.services().gameplayCommonRef;
        const auto* death = FindComponent<DeathInfoComponent>(character);
        const bool isHeadshot = death && death->hitEffectType == HitEffectType::Head;
        character.Add<PlayDeathProgressComponent>(common.playDeathDuration);
        if (character.Has<GameObjectComponent>() && character.Get<GameObjectComponent>().go)
            character.Get<GameObjectComponent>().go->activeSelf(false);

        if (character.Has<DeathAnimationComponent>()) {
            ICharacterDeathAnimation& animation = *character.Get<DeathAnimationComponent>().deathAnimation;
            auto* ragdoll = dynamic_cast<ICharacterDeathRagdoll*>(&animation);
            if (!animation.PlayDeath()) {
                character.Remove<PlayDeathProgressComponent>();
                character.Set<ToDeleteComponent>(true);
            } else if (ragdoll && death && !(common.useDecapitation && isHeadshot)) {
                ragdoll->ApplyForce(death->hitVector, death->hitRigidbody);
            }
        }
        if (character.Has<DeathFXComponent>())
            VfxEntityFactory(_contexts.vfx)
                .Play(character.Get<DeathFXComponent>().deathFX->nameFX(), GetPosition(character), nullptr);
        if (character.Has<DeathDissolveEffectComponent>())
            character.Get<DeathDissolveEffectComponent>().deathDissolveEffect->Play();
        if (isHeadshot && character.Has<DecapitationEffectComponent>())
            character.Get<DecapitationEffectComponent>().decapitationEffect->Play();
    }

    const GameGroup _dead = _contexts.game.GetGroup<AllOf<CharacterComponent, DeadComponent>,
        NoneOf<DeathExplodingComponent, ActiveCharacterComponent, ExplosiveBarrelComponent>>();
};
const MatchSystem<UpdateDeadCharacterSystem> updateDeadCharacterSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
