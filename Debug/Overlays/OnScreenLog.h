#pragma once
#include "Diagnostics/LogLevel.h"
#include "Scene/Event.h"
#include "Types/Color.h"
#include "Ui/Button.h"

namespace Kvd::Diagnostics {

// Shows what the handler group "OnScreenLog" receives, each line in the colour of its level. It stands beside the
// ScrollRect that moves the lines.
class OnScreenLog final : public Component, public IUpdate, public IBeginDragHandler, public IScrollHandler {
public:
    // The log's window, or the button that opens it; one of them is there at a time.
    Handle<SceneObject> window, openButton;
    // Stays at the newest line while it is on; the player's scrolling switches it off.
    Handle<Toggle> autoScroll;
    Handle<SceneObject> line; // a template with a label
    int32_t maxMessageCount = 100;
    Color debugColor{1, 1, 1}, infoColor{0, 1, 1}, warningColor{1, 0.4f, 0}, errorColor{1, 0, 0},
        criticalColor{1, 0, 0};

    // Starts to keep the newest lines, which appear when the log does. Otherwise that starts with the log's first
    // frame.
    void Collect();

    bool Visible() const { return window->activeSelf(); }
    void Visible(bool value);
    Subject<bool> OnVisibilityChanged;

    void Open() { Visible(true); }
    void Close() { Visible(false); }

private:
    class Buffer;

    void Awake() override { Collect(); }
    void OnDestroy() override;
    void Update() override;
    void OnBeginDrag(const PointerEvent&) override { autoScroll->isOn(false); }
    void OnScroll(const PointerEvent&) override { autoScroll->isOn(false); }

    const Color& ColorOf(LogLevel level) const;

    std::shared_ptr<Buffer> _logBuffer;
};
DESCRIBED(OnScreenLog)

} // namespace Kvd::Diagnostics
