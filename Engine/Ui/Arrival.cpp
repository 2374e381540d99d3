#include "Ui/Arrival.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Arrival, BASE(Component) FIELDS(isUnderWay))

bool Arrival::IsUnderWayAbove(const SceneObject* object) {
    for (; object; object = object->Parent())
        if (const auto* arrival = object->GetComponent<Arrival>(); arrival && arrival->isUnderWay) return true;
    return false;
}

} // namespace Engine
