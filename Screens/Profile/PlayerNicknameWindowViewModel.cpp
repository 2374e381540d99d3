#include "Screens/Profile/PlayerNicknameWindowViewModel.h"

#include "Records/GameConfig.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Types/Utf8.h"

namespace Kvd::Features::PlayerNickname::Presentation {

DESCRIBE(PlayerNicknameWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(configRef, changeNicknamePrice,
        laterPrice, canBuy, timer, hasTimer, changeNicknameError, hasChangeNicknameError)
        ACTIONS(OnChangeNicknameButton) VOLATILE(timer, hasTimer, hasChangeNicknameError))

static const MetaScopeEntry playerNicknameRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowPlayerNicknameWindow, PlayerNicknameWindowViewModel>(scope, Ibo::UI::Root::Background::Blurred);
});

PlayerNicknameWindowViewModel::PlayerNicknameWindowViewModel(std::shared_ptr<MetaModel> meta,
    std::shared_ptr<PlayerChangeNicknameModel> change, std::shared_ptr<IFundsRegulator> funds,
    std::shared_ptr<InventoryPriceViewModelFactory> makePrice, std::shared_ptr<ShowLocalizedTextHint> showHint,
    std::shared_ptr<IPendingScreenBlockerProvider> blocker, std::shared_ptr<ITimeContext> time)
    : configRef(meta->rules.configRef.playerNicknameConfigRef),
      nickname(meta->rules.Get<PlayerNicknameRules>().GetNickname()),
      laterPrice((*makePrice)(configRef->nicknameChangeIterations.Last()->price)), _meta(std::move(meta)),
      _rules(_meta->rules.Get<PlayerNicknameRules>()), _change(std::move(change)), _funds(std::move(funds)),
      _showHint(std::move(showHint)), _blocker(std::move(blocker)), _time(std::move(time)),
      _price([this] { return &_rules.GetChangeNicknamePrice(); }, ByIdentity(std::move(makePrice)), _meta) {}

char32_t PlayerNicknameWindowViewModel::Correct(char32_t character) const {
    std::string typed;
    Engine::Utf8::Append(typed, character);
    const String text = configRef->autoUppercaseOnInput ? String(typed).ToUpper() : String(typed);
    const char* start = text.CString();
    return configRef->allowedNicknameSimbols.Contains(text) ? Engine::Utf8::Next(start, start + text.View().size()) : 0;
}

TimeSpan PlayerNicknameWindowViewModel::timer() const {
    return _unlockTime ? std::max(*_unlockTime - _time->utcTime(), TimeSpan()) : TimeSpan();
}

LocalizedStringId PlayerNicknameWindowViewModel::changeNicknameError() const {
    if (_status == Status::Success || (_status == Status::LockedByChangeIterationTask && !hasTimer())) return {};
    return _rules.GetStatusLocalizedStringId(_status);
}

void PlayerNicknameWindowViewModel::OnChangeNicknameButton() {
    if (!_isBusy && !_funds->TryShowInsufficientFunds(_rules.GetChangeNicknamePrice())) ChangeNickname().Detach();
}

Async<> PlayerNicknameWindowViewModel::ChangeNickname() {
    _isBusy = true;
    const Disposable finish([self = shared_from_this()] {
        self->_isBusy = false;
        self->_version++;
    });
    const Disposable pending = _blocker->ShowPendingScreen(configRef->pendingScreenBlockerRef);
    _status = co_await _change->ChangeNickname(nickname);
    if (closeRequested()) co_return;
    if (_status == Status::Success) {
        (*_showHint)(_rules.GetStatusLocalizedStringId(_status));
        Close();
    } else {
        _unlockTime = _rules.GetChangeNicknameUnlockDateTime();
        refusals++;
    }
}

} // namespace Kvd::Features::PlayerNickname::Presentation
