/*
 * Sends the entered code through the model and turns the outcome into a status line, and registers
 * the dialog with its model. Each outcome, an exception other than cancellation included, ends in
 * ShowStatus, which sets text, colour and success flag together.
 */
#include "Screens/PromoCode/ApplyPromoCodeDialogViewModel.h"

#include "Diagnostics/Log.h"
#include "Rules/MetaScopeEntry.h"
#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::Features::PromoCode {

DESCRIBE(ApplyPromoCodeDialogViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) BASE(Mvvm::IVersioned) PROPERTIES(
        promoCodeText, canApplyPromoCode, promoCodeStatusLid, messageColor, promoCodeSuccess) ACTIONS(ApplyPromoCode))

static const MetaScopeEntry promoCodeRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<PromoCodeModel>();
    BindWindow<ShowApplyPromoCodeDialog, ApplyPromoCodeDialogViewModel>(scope, Ibo::UI::Root::Background::Blurred);
});

Async<> ApplyPromoCodeDialogViewModel::Apply() {
    try {
        // Each case returns, so exactly one status is shown per answer.
        switch (co_await _model->ApplyPromoCode(_text)) {
        case ApplyPromoCodeResult::Invalid: co_return ShowStatus(_config->lidInvalid);
        case ApplyPromoCodeResult::Expired: co_return ShowStatus(_config->lidExpired);
        case ApplyPromoCodeResult::OutOfStock: co_return ShowStatus(_config->lidOutOfStock);
        case ApplyPromoCodeResult::Success: co_return ShowStatus(_config->lidSuccess, true);
        }
    } catch (const OperationCanceledException&) {
        // Kept apart from the handler below so that a cancelled request leaves the status as it
        // was instead of reporting a failure.
        throw;
    } catch (const Exception& error) { // the offline server takes no codes
        LOG(Warn, "The promo code got no answer: {0}", error.Message());
        ShowStatus("LID_PROMO_CODE_UNAVAILABLE");
    }
}

// Failure is the default, so only the success case passes true. The version rises after all three
// fields are set.
void ApplyPromoCodeDialogViewModel::ShowStatus(const String& textId, bool isSuccess) {
    _status = LocalizedStringId(textId);
    _isSuccess = isSuccess;
    _messageColor = isSuccess ? _config->messageColorSuccess : _config->messageColorFail;
    _version++;
}

} // namespace Kvd::Features::PromoCode
