/*
 * Draws numbers from a seed kept in the state, so equal states give equal draws.
 */
#include "Meta/Drops/RandomizerRules.h"

#include "Current/GameState.h"

namespace Kvd::Features::Randomizer::Rules {

int64_t RandomizerRules::Range(int64_t from, int64_t to) {
    using Arithmetics::Rules::RandomHelper;
    const int32_t before = _state->seed.value_or(_rules.gameState->creationTime.UnixMilliseconds());
    const int32_t seed = RandomHelper::CombineSeed(before, 1);
    // Stored so that the next call goes on from here; only the first uses the creation time.
    _state.Set(&RandomizerState::seed, seed);
    return RandomHelper::Range(from, to, seed);
}

} // namespace Kvd::Features::Randomizer::Rules
