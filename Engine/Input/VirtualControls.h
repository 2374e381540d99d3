#pragma once
#include "Types/Map.h"

namespace Engine {

// An axis whose value is written by the control that registered it.
struct VirtualAxis {
    float value = 0;
};

// Axes and buttons by name: controls on the screen write them, the game reads them. What is not registered reads as 0
// or released, and takes no value.
class VirtualControls {
public:
    // Registers a new axis, replacing any of that name.
    std::shared_ptr<VirtualAxis> RegisterAxis(const String& name);
    void UnregisterAxis(const String& name) { _axes.Remove(name); }
    bool HasAxis(const String& name) const { return _axes.Find(name); }
    float GetAxis(const String& name) const;
    void SetAxis(const String& name, float value);

    void RegisterButton(const String& name) { _buttons.Set(name, false); }
    void UnregisterButton(const String& name) { _buttons.Remove(name); }
    bool IsPressed(const String& name) const;
    void SetPressed(const String& name, bool isPressed);

private:
    Map<String, std::shared_ptr<VirtualAxis>> _axes;
    Map<String, bool> _buttons;
};

} // namespace Engine
