#include "Bindings/ViewBinder.h"
#include "Screens/Profile/PlayerNicknameWindowViewModel.h"
#include "Ui/InputField.h"

namespace Kvd::Features::PlayerNickname::Presentation {

// Connects an input field to the name being edited, and corrects what is typed or pasted.
class PlayerNicknameTextInputView final : public Component, public Mvvm::IBindableBase {
public:
    Handle<Engine::InputField> inputField;

    Mvvm::BindingHandle Bind(const Mvvm::BindingSource& viewModel, const Mvvm::BindingContext&) override {
        const auto window = viewModel.As<PlayerNicknameWindowViewModel>();
        if (!window) return {};
        inputField->characterLimit = std::max(window->configRef->maxNicknameLength, 0);
        inputField->text(window->nickname);
        const auto subscriptions = std::make_shared<CompositeDisposable>();
        subscriptions->Add(inputField->valueChanged.Subscribe([this, window](String text) { OnTyped(*window, text); }));
        subscriptions->Add(
            inputField->submitted.Subscribe([window](const String&) { window->OnChangeNicknameButton(); }));
        return {nullptr, Disposable([subscriptions] { subscriptions->Dispose(); })};
    }

private:
    void OnTyped(PlayerNicknameWindowViewModel& window, const String& text) {
        window.nickname = window.Correct(text);
        if (window.nickname == text) return;
        // The caret stays behind the characters that were before it and are kept.
        const String beforeCaret = EncodeUtf8(DecodeUtf8(text).substr(0, inputField->caretPosition()));
        inputField->text(window.nickname);
        inputField->caretPosition(DecodeUtf8(window.Correct(beforeCaret)).size());
    }
};
DESCRIBE(PlayerNicknameTextInputView, BASE(Component) FIELDS(inputField))

} // namespace Kvd::Features::PlayerNickname::Presentation
