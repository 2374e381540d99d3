#include "Combat/Skills/SkillHands.h"

#include "Core/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Views/IFirstPersonView.h"

namespace Gameplay {

static IFirstPersonView* FindHandsView(GameEntity character) {
    return character.Has<FirstPersonViewComponent>() ? character.Get<FirstPersonViewComponent>().firstPersonView.Get()
                                                     : nullptr;
}

void CreateSkillHands(GameEntity character, Ref<ActionHandsRef> hands) {
    if (IFirstPersonView* view = FindHandsView(character); view && hands) view->CreateActionHandsView(hands);
}

Component* ShowSkillHands(GameEntity character, Ref<ActionHandsRef> hands) {
    IFirstPersonView* view = FindHandsView(character);
    return view && hands && !character.Has<PlayerDeathReviveProcessComponent>() ? view->SwitchToActionHands(hands)
                                                                                : nullptr;
}

void ShowWeaponHands(const GameContext& game, GameEntity character) {
    IFirstPersonView* view = FindHandsView(character);
    const GameEntity weapon = GetCurrentWeapon(game, character);
    if (view && weapon && !character.Has<PlayerDeathReviveProcessComponent>())
        view->SwitchToWeapon(weapon.Get<WeaponConfigComponent>().weaponConfig->weaponRef->id, false);
}

} // namespace Gameplay
