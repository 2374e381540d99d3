#include "UiExt/CustomInput.h"

#include "Types/Describe.h"
#include "Ui/EventSystem.h"

DESCRIBE(CustomInput, BASE(Component) FIELDS(_mouseScrollMultiplier))

void CustomInput::Awake() {
    if (EventSystem* events = EventSystem::Current()) events->scrollMultiplier = _mouseScrollMultiplier;
}
