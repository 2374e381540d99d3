#include "Utils/Scene/CountdownDisabler.h"

#include "Scene/Application.h"
#include "Types/Describe.h"

namespace UI::Utils {

DESCRIBE(CountdownDisabler, BASE(Component) FIELDS(duration))

void CountdownDisabler::Update() {
    _time -= Application::Get().GetTime().delta;
    if (_time <= 0) Object().activeSelf(false);
}

} // namespace UI::Utils
