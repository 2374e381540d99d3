#pragma once
#include "Navigation/ActiveComponents.h"
#include "Navigation/NavTypes.h"

namespace Engine {

// A one-way connection between two points of one agent type's mesh, such as a jump from a ledge. Its fields and its
// place are read by the first path search after it was enabled.
class NavMeshLink : public ActiveComponents<NavMeshLink> {
public:
    int32_t agentTypeID = 0;
    int32_t area = 0;             // the bit that a path's area mask needs to use the link
    Vector3 startPoint, endPoint; // in the object's space
    float width = 0.6f;

    // Multiplies the link's length in path searches; a negative value means the normal cost.
    float costModifier() const { return _costModifier; }
    void costModifier(float value);

    // Returns the link in world space.
    NavConnection Connection() const;
    // Grows whenever a link is enabled, disabled or changes its cost.
    static uint32_t Version();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    float _costModifier = -1;
};
DESCRIBED(NavMeshLink)

} // namespace Engine
