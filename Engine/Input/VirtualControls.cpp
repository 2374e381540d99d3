#include "Input/VirtualControls.h"

namespace Engine {

std::shared_ptr<VirtualAxis> VirtualControls::RegisterAxis(const String& name) {
    return _axes.Set(name, std::make_shared<VirtualAxis>());
}

float VirtualControls::GetAxis(const String& name) const {
    const auto* axis = _axes.Find(name);
    return axis ? (*axis)->value : 0;
}

void VirtualControls::SetAxis(const String& name, float value) {
    if (const auto* axis = _axes.Find(name)) (*axis)->value = value;
}

bool VirtualControls::IsPressed(const String& name) const {
    const bool* button = _buttons.Find(name);
    return button && *button;
}

void VirtualControls::SetPressed(const String& name, bool isPressed) {
    if (bool* button = _buttons.Find(name)) *button = isPressed;
}

} // namespace Engine
