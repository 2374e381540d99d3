#pragma once
#include "Core/EntityId.h"
#include "Navigation/NavMeshLink.h"

namespace Gameplay::AI {

// A jump link of the level, and the bots that use it. Path searches avoid a link that is not free.
struct NavMeshLinkInfo {
    static constexpr float FREE_COST = -1, NOT_FREE_COST = 1000;

    explicit NavMeshLinkInfo(NavMeshLink& link);

    const Handle<NavMeshLink> link;
    const Vector3 startPointWorld, endPointWorld;
    const float halfWidth;

    // The bot that is crossing it.
    EntityId characterJumper() const { return _characterJumper; }
    void characterJumper(EntityId value);
    // The bot that stands at its end.
    EntityId characterOccupant() const { return _characterOccupant; }
    void characterOccupant(EntityId value);
    bool isFree() const { return !_characterJumper.IsValid() && !_characterOccupant.IsValid(); }

private:
    void UpdateCost();

    EntityId _characterJumper, _characterOccupant;
};

} // namespace Gameplay::AI
