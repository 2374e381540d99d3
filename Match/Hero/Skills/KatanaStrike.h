#pragma once
#include "Core/Contexts.h"

namespace Gameplay {

// Hurts each living bot that the character's katana reaches, once, at the body part nearest to where he looks.
void PerformKatanaStrike(Contexts& contexts, GameEntity character);

} // namespace Gameplay
