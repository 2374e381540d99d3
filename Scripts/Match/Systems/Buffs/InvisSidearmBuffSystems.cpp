/*
 * Decides whether a character with the invisibility skill may fire. One function works out
 * isFireDisabled anew from the buffs, the current weapon and the progress of the invisibility. Two
 * systems call it: one when a weapon change is reported, the other when the skill component is
 * added or removed.
 */
#include "Match/Characters/Characters.h"
#include "Match/Components/ActionEvents.h"
#include "Match/Components/Entities.h"
#include "Match/Components/Skills.h"
#include "Match/Components/WeaponBuffs.h"
#include "Match/Components/Weapons.h"
#include "Match/MatchSystem.h"
#include "Match/Weapons/WeaponConfiguration.h"

// Who becomes invisible can't fire, except with weapons that a buff names, once the change is over.
namespace Gameplay::ECS::Systems {

namespace {

void UpdateCharacterInvisibilitySkillFireDisabled(
    const GameContext& game, const ModifiersGroup& buffs, GameEntity character) {
    // Without such a buff the flag is left as it is. The second test is also needed for the
    // reactive system, which is handed characters that have just lost the skill.
    if (buffs.IsEmpty() || !character.Has<InvisibilitySkillComponent>()) return;
    auto& skill = character.Get<InvisibilitySkillComponent>();
    // Blocked unless shown otherwise: a weapon without a configuration and an ammo type that no
    // buff names both end with this value.
    skill.isFireDisabled = true;
    const GameEntity weapon = GetCurrentWeapon(game, character);
    if (!weapon.Has<WeaponConfigComponent>()) return;
    const AmmoTypes type = weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef->ammoRef->ammoType;
    // One buff that names the ammo type is enough. Even then the character must already be
    // invisible and the animation complete; while it still runs, fire stays disabled.
    if (buffs.Any([&](ModifiersEntity buff) { return buff.Get<InvisSidearmBuffComponent>().ammoType == type; }))
        skill.isFireDisabled = !character.Has<InvisibleComponent>() || !skill.animationComplete;
}

struct InvisSidearmBuffSystem final : System {
    explicit InvisSidearmBuffSystem(Contexts& contexts) : _game(contexts.game), _contexts(contexts) {}

    void Execute() override {
        for (const EventsEntity event : _changes)
            UpdateCharacterInvisibilitySkillFireDisabled(
                _game, _buffs, _game.Find<EntityIdComponent>(event.Get<WeaponChangedEventComponent>().weaponOwnerId));
    }

private:
    const GameContext& _game;
    // Has to stand before the groups, since members are initialized in the order of their
    // declaration and both groups are taken from it.
    Contexts& _contexts;
    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<InvisSidearmBuffComponent>>();
    const EventsGroup _changes = _contexts.events.GetGroup<AllOf<WeaponChangedEventComponent>>();
};
const MatchSystem<InvisSidearmBuffSystem> weaponChanged;

// Covers a skill that appears while the weapon stays the same, which no weapon change would
// report.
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
const MatchSystem<InvisSidearmBuffReactiveSystem> skillChanged;

} // namespace

} // namespace Gameplay::ECS::Systems
