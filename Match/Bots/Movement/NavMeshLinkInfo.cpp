#include "Bots/Movement/NavMeshLinkInfo.h"

namespace Gameplay::AI {

NavMeshLinkInfo::NavMeshLinkInfo(NavMeshLink& link)
    : link(&link), startPointWorld(link.Connection().start), endPointWorld(link.Connection().end),
      halfWidth(link.width / 2) {}

void NavMeshLinkInfo::characterJumper(EntityId value) {
    _characterJumper = value;
    UpdateCost();
}

void NavMeshLinkInfo::characterOccupant(EntityId value) {
    _characterOccupant = value;
    UpdateCost();
}

void NavMeshLinkInfo::UpdateCost() {
    if (link) link->costModifier(isFree() ? FREE_COST : NOT_FREE_COST);
}

} // namespace Gameplay::AI
