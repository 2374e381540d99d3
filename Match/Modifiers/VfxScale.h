#pragma once
#include "Core/Components/Entities.h"
#include "Core/GameContext.h"

namespace Gameplay {

// Makes the visual effect of the entity larger or smaller; its own size is 1.
inline void ChangeVfxScale(GameEntity entity, float delta) {
    const float scale = entity.Has<VfxScaleComponent>() ? entity.Get<VfxScaleComponent>().scaleFactor : 1;
    entity.Replace<VfxScaleComponent>(scale + delta);
}

} // namespace Gameplay
