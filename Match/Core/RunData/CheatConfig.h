#pragma once

namespace Gameplay::Cheats {

// Switches with which developers turn parts of the match off.
struct CheatConfig {
    bool turnOffBotsMind = false, turnOffBotsAffixes = false;
};

} // namespace Gameplay::Cheats
