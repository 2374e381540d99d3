#pragma once
#include "Bindings/BindingElement.h"
#include "Ui/Button.h"

namespace Kvd::Mvvm {

// A service that notes what the player does.
struct IUILogger {
    virtual ~IUILogger() = default;
    virtual void Info(const String& message) = 0;
};

// A view model that can be told apart from others in such a note.
struct ICrashlyticsIdProvider {
    virtual ~ICrashlyticsIdProvider() = default;
    virtual String GetCrashlyticsId() const = 0;
};
DESCRIBED(ICrashlyticsIdProvider)

namespace Bindings {

// A click on the button executes a command or an action. While the command can't be executed, the button is off.
class ButtonCommandBinding final : public ControlBinding<Button, CommandValue> {
public:
    // Whether a click counts while another button is being clicked.
    bool multiTouchSupport = false;

    ButtonCommandBinding() { _hasChildren = true; }

private:
    struct Click {
        int64_t frame = 0;
        double time = 0; // in seconds of unscaled time
    };

    void Set(const CommandValue& value) override;
    void OnBind() override;
    void OnUnbind() override;
    void OnUpdateChildren() override;
    void OnClick();
    bool IsTooSoon(const Click& now, const Click& last) const;
    void Log() const;

    CommandValue _command;
    Click _last;
    Disposable _clicks;
};
DESCRIBED(ButtonCommandBinding)

} // namespace Bindings
} // namespace Kvd::Mvvm
