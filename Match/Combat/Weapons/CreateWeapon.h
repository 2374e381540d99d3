#pragma once
#include "Core/Configurations/WeaponConfiguration.h"
#include "Core/Contexts.h"

namespace Gameplay {

// Creates a weapon of the character with its passive modifiers. The caller puts it into a slot, and calls AttachWeapon
// for the one in hand. An `ammo` or `clipSize` of -1 stands for the clip size of the configuration.
GameEntity CreateWeaponEntity(Contexts& contexts, std::shared_ptr<WeaponConfiguration> config, GameEntity character,
    int32_t ammo = -1, int32_t clipSize = -1, bool isJustReceived = false);

} // namespace Gameplay
