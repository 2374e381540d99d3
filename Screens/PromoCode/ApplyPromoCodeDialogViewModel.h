/*
 * Holds the state of the promo code dialog: the text being entered and the last status with its
 * colour. Editing the text and receiving a status each raise the version, which tells the view to
 * read the properties again. Applying starts a detached request whose result arrives later through
 * ShowStatus.
 */
#pragma once
#include "Records/GameConfig.h"
#include "Records/Rewards.h"
#include "Screens/PromoCode/PromoCodeModel.h"
#include "Shell/Dialogs/IRootViewModel.h"

namespace Kvd::Features::PromoCode {

// Takes a code, and shows the server's verdict as a coloured line. It stays open.
class ApplyPromoCodeDialogViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    // The colour is read from _config, so _config must stay declared before _messageColor.
    ApplyPromoCodeDialogViewModel(std::shared_ptr<PromoCodeModel> model, Ref<GameConfigRef> config)
        : _model(std::move(model)), _config(config->promoCodeConfigRef), _messageColor(_config->messageColorDefault) {}

    int32_t version() const override { return _version; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    String promoCodeText() const { return _text; }
    // Stores the text in upper case, so "abc1" is shown and sent as "ABC1". An earlier status
    // stays visible while the text is edited.
    void promoCodeText(const String& text) {
        _text = text.ToUpper();
        _version++;
    }
    bool canApplyPromoCode() const { return !_text.IsNullOrEmpty(); }
    void ApplyPromoCode() {
        // Checks again here, so an empty code is not sent even if the view calls this without
        // asking first.
        if (canApplyPromoCode()) Apply().Detach();
    }

    LocalizedStringId promoCodeStatusLid() const { return _status; }
    Ref<ColorRef> messageColor() const { return _messageColor; }
    bool promoCodeSuccess() const { return _isSuccess; }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> Apply();
    void ShowStatus(const String& textId, bool isSuccess = false);

    const std::shared_ptr<PromoCodeModel> _model;
    const Ref<PromoCodeFeatureConfigRef> _config;
    String _text = "";
    LocalizedStringId _status = "LID_EMPTY_STRING";
    Ref<ColorRef> _messageColor;
    bool _isSuccess = false;
    int32_t _version = 0;
    // Mutable because the const getter hands out a reference that can be modified.
    mutable TaskScope _tasks;
};
DESCRIBED(ApplyPromoCodeDialogViewModel)

struct ShowApplyPromoCodeDialog : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Features::PromoCode
