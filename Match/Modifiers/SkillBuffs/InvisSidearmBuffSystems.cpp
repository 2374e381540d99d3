#include "Core/Characters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Skills.h"
#include "Core/Components/WeaponBuffs.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/MatchSystem.h"

// A character who becomes invisible can't fire, except with weapons that a buff names, once the change is over.
namespace Gameplay::ECS::Systems {

namespace {

void UpdateCharacterInvisibilitySkillFireDisabled(
    const GameContext& game, const ModifiersGroup& buffs, GameEntity character) {
    if (buffs.IsEmpty() || !character.Has<InvisibilitySkillComponent>()) return;
    auto& skill = character.Get<InvisibilitySkillComponent>();
    skill.isFireDisabled = true;
    const GameEntity weapon = GetCurrentWeapon(game, character);
    if (!weapon.Has<WeaponConfigComponent>()) return;
    const AmmoTypes type = weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef->ammoRef->ammoType;
    if (buffs.Any([&](ModifiersEntity buff) { return buff.Get<InvisSidearmBuffComponent>().ammoType == type; }))
        skill.isFireDisabled = !character.Has<InvisibleComponent>() || !skill.animationComplete;
}

struct InvisSidearmBuffSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _changes)
            UpdateCharacterInvisibilitySkillFireDisabled(_contexts.game, _buffs,
                _contexts.game.Find<EntityIdComponent>(event.Get<WeaponChangedEventComponent>().weaponOwnerId));
    }

private:
    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<InvisSidearmBuffComponent>>();
    const EventsGroup _changes = _contexts.events.GetGroup<AllOf<WeaponChangedEventComponent>>();
};
const MatchSystem<InvisSidearmBuffSystem> invisSidearmBuffSystem;

struct InvisSidearmBuffReactiveSystem final : ReactiveSystem<GameContext> {
    explicit InvisSidearmBuffReactiveSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<InvisibilitySkillComponent>>().AddedOrRemoved()}),
          _game(contexts.game), _buffs(contexts.modifiers.GetGroup<AllOf<InvisSidearmBuffComponent>>()) {}

    void React(const std::vector<GameEntity>& characters) override {
        for (const GameEntity character : characters)
            UpdateCharacterInvisibilitySkillFireDisabled(_game, _buffs, character);
    }

private:
    const GameContext& _game;
    const ModifiersGroup _buffs;
};
const MatchSystem<InvisSidearmBuffReactiveSystem> invisSidearmBuffReactiveSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
