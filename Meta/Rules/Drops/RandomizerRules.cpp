#include "Rules/Drops/RandomizerRules.h"

#include "Current/GameState.h"

namespace Kvd::Features::Randomizer::Rules {

int32_t RandomizerRules::NextSeed() {
    const int32_t before = _state->seed.value_or(_rules.gameState->creationTime.UnixMilliseconds());
    const int32_t seed = RandomHelper::CombineSeed(before, 1);
    _state.Set(&RandomizerState::seed, seed);
    return seed;
}

} // namespace Kvd::Features::Randomizer::Rules
