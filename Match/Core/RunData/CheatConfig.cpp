#include "Core/RunData/CheatConfig.h"

#include "Core/Components/Singleton.h"

namespace Gameplay {

const Cheats::CheatConfig& GetCheats(SingletonContext& singleton) {
    static constexpr Cheats::CheatConfig none;
    const SingletonEntity match = singleton.uniqueEntity();
    return match.Has<CheatsComponent>() ? *match.Get<CheatsComponent>().cheatConfig : none;
}

} // namespace Gameplay
