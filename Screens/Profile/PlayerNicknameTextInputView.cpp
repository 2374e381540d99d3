#include "Bindings/ViewBinder.h"
#include "Screens/Profile/PlayerNicknameWindowViewModel.h"
#include "Ui/EventSystem.h"
#include "Ui/InputField.h"

namespace Kvd::Features::PlayerNickname::Presentation {

// Connects an input field to the name being edited, and corrects what is typed or pasted. After a refusal, the player
// is back in the field.
class PlayerNicknameTextInputView final : public Component, public Mvvm::IBindableBase {
public:
    Handle<Engine::InputField> inputField;

    Mvvm::BindingHandle Bind(const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext&) override {
        const auto window = viewModel.As<PlayerNicknameWindowViewModel>();
        if (!window) return {};
        inputField->characterLimit = std::max(window->configRef->maxNicknameLength, 0);
        inputField->text(window->nickname);
        inputField->validate = [window](const String&, int32_t, char32_t typed) { return window->Correct(typed); };
        const auto subscriptions = std::make_shared<CompositeDisposable>();
        subscriptions->Add(
            inputField->valueChanged.Subscribe([window](const String& text) { window->nickname = text; }));
        subscriptions->Add(
            inputField->submitted.Subscribe([window](const String&) { window->OnChangeNicknameButton(); }));
        const auto update = [window, field = inputField, seen = window->refusals]() mutable {
            if (seen == window->refusals) return;
            seen = window->refusals;
            EventSystem::Current()->selected(&field->Object());
        };
        return {update, Disposable([subscriptions, field = inputField] {
            subscriptions->Dispose();
            if (field) field->validate = nullptr;
        })};
    }
};
DESCRIBE(PlayerNicknameTextInputView, BASE(Component) FIELDS(inputField))

} // namespace Kvd::Features::PlayerNickname::Presentation
