#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Ui/Arrival.h"
#include "Ui/EventSystem.h"
#include "Ui/InputField.h"

namespace Kvd::UiExt {

// Gives an input field the focus at the end of the frame in which it appears.
class InputFieldFocusOnStart final : public Component {
public:
    Handle<InputField> inputField;

private:
    void OnEnable() override { Focus().Detach(); } // a pooled view starts only once
    Async<> Focus() {
        // While its dialog arrives, the second half of a double click still goes to what lies below, with the focus.
        do {
            co_await Application::Get().EndOfFrame(WhileActive());
            if (EventSystem* const events = EventSystem::Current()) events->selected(&inputField->Object());
        } while (Arrival::IsUnderWayAbove(&Object()));
    }
};
DESCRIBE(InputFieldFocusOnStart, BASE(Component) FIELDS(inputField))

} // namespace Kvd::UiExt
