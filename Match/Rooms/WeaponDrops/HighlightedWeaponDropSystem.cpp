#include "Core/Characters.h"
#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/HUD.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/GameplayGeometry.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Core/Views/DropHudViews.h"
#include "Render/Camera.h"
#include "Rooms/WeaponDrops/WeaponDrop.h"

namespace Gameplay::ECS::Systems {
namespace {

// Offers the hero one weapon: the nearest that he looks at, or else the nearest that he stands on. Nothing is offered
// right after a shot.
class HighlightedWeaponDropSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const float now = _contexts.game.Get<TimeComponent>().time;
        if (!_shots.IsEmpty())
            _offersFrom = now + _contexts.singleton.services().gameplayCommonRef->weaponDropStepOnDelay;
        const GameEntity hero = GetActiveCharacter(_contexts.game);
        if (!hero) return;
        const GameEntity drop = now >= _offersFrom && !IsFanfareVisible() ? FindDrop(hero) : nullptr;
        if (!drop && hero.Has<HighlightedWeaponDropComponent>()) hero.Remove<HighlightedWeaponDropComponent>();
        if (drop && drop != GetHighlightedWeaponDrop(_contexts.game))
            hero.Replace<HighlightedWeaponDropComponent>(drop.Get<EntityIdComponent>().id);
    }

private:
    bool IsFanfareVisible() const {
        for (const HUDEntity fanfare : _fanfares)
            if (fanfare.Get<EquippedWeaponFanfareViewComponent>().view->Visible()) return true;
        return false;
    }

    GameEntity FindDrop(GameEntity hero) const {
        GameEntity inFront, steppedOn;
        for (const GameEntity drop : _drops) {
            const WeaponDropBase& object = GetWeaponDropObject(drop);
            const auto isNearerThan = [&](GameEntity best) {
                return !best || GetSqrDistance(hero, drop) < GetSqrDistance(hero, best);
            };
            const Transform& eyes = hero.Get<CameraComponent>().camera->Object().transform;
            if (isNearerThan(inFront) && object.VisibleByCamera({eyes.position(), ForwardOf(eyes)})) inFront = drop;
            if (isNearerThan(steppedOn) && object.InsideStepOnRadius(GetPosition(hero))) steppedOn = drop;
        }
        return inFront ? inFront : steppedOn;
    }

    const GameGroup _drops = _contexts.game.GetGroup<AllOf<WeaponDropComponent>, NoneOf<ToDeleteComponent>>();
    const EventsGroup _shots = _contexts.events.GetGroup<AllOf<WeaponPrepareShotEventComponent>>();
    const HUDGroup _fanfares = _contexts.hUD.GetGroup<AllOf<EquippedWeaponFanfareViewComponent>>();
    float _offersFrom = 0; // on the clock of the match
};
const MatchSystem<HighlightedWeaponDropSystem> highlightedWeaponDropSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
