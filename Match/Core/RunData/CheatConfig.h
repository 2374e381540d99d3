#pragma once

namespace Gameplay::Cheats {

// What developers switch off.
struct CheatConfig {
    bool turnOffBotsMind = false, turnOffBotsAffixes = false;
};

} // namespace Gameplay::Cheats
