#pragma once
#include "Core/Components/CharacterViews.h"
#include "Core/GameContext.h"
#include "Core/Views/IThirdPersonView.h"
#include "Scene/SceneObject.h"

namespace Gameplay {

// Returns the scale of a bot's body. Many bosses are guests that are drawn larger. An effect on a body is made in
// metres, so it has the inverse scale.
inline float GetBodyScale(GameEntity bot) {
    return bot.Get<ThirdPersonViewComponent>().view->rootGameObject().transform.localScale().x;
}

} // namespace Gameplay
