#include "Core/PlayTime.h"

#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/Singleton.h"
#include "Scene/Application.h"

namespace Gameplay {

bool IsHeroDown(GameContext& game) {
    const GameEntity hero = GetActiveCharacter(game);
    return hero.Has<DeadComponent>() || hero.Has<PlayerDeathReviveProcessComponent>();
}

bool IsBeingPlayed(Contexts& contexts) {
    return !contexts.singleton.uniqueEntity().Has<PausedComponent>() && !IsHeroDown(contexts.game);
}

float GetPlayTime(Contexts& contexts) {
    return IsBeingPlayed(contexts) ? contexts.game.Get<TimeComponent>().deltaTime : 0;
}

Async<> WaitForPlayTime(Contexts* contexts, double seconds, CancellationToken token) {
    while (seconds > 0 || !IsBeingPlayed(*contexts)) {
        co_await Application::Get().NextFrame(token);
        if (IsBeingPlayed(*contexts)) seconds -= Application::Get().GetTime().unscaledDelta;
    }
}

} // namespace Gameplay
