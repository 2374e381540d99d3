#include "Screens/Runs/GameplayStarters.h"

#include "Types/Random.h"

namespace Kvd::Meta {

int64_t NewRunSeed() { return Random::Range(0, std::numeric_limits<int32_t>::max()); }

} // namespace Kvd::Meta
