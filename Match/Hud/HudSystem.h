#pragma once
#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/HUD.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Localization/Localization.h"

namespace Gameplay::ECS::Systems {

// A system that feeds the HUD. It rests in a match without a HUD or without a player.
class HudSystem : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() final {
        const HUDEntity hud = _contexts.hUD.GetUniqueEntity<HUDComponent>();
        const GameEntity player = GetActiveCharacter(_contexts.game);
        if (hud.Has<HudRootsComponent>() && player) Update(hud, player);
    }

protected:
    virtual void Update(HUDEntity hud, GameEntity player) = 0;

    // Returns the group of the delivered events that have these components.
    template<class... T> EventsGroup Events() const {
        return _contexts.events.GetGroup<AllOf<T...>, NoneOf<InactiveComponent>>();
    }
    static EntityId IdOf(GameEntity entity) { return entity.Get<EntityIdComponent>().id; }
    GameEntity Find(EntityId id) const { return _contexts.game.Find<EntityIdComponent>(id); }
    const GameplayCommonRef& Common() const { return *_contexts.singleton.services().gameplayCommonRef; }
    String Localize(const LocalizedStringId& id) const {
        return _contexts.singleton.services().Resolve<ILocalization>()->GetStringSafe(id);
    }
};

} // namespace Gameplay::ECS::Systems
