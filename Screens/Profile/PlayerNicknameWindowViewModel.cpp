#include "Screens/Profile/PlayerNicknameWindowViewModel.h"

#include "Shell/Root/BindWindow.h"

namespace Kvd::Features::PlayerNickname::Presentation {

DESCRIBE(PlayerNicknameWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(configRef, changeNicknamePrice, isFree,
        canBuy, timer, hasTimer, changeNicknameError, hasChangeNicknameError) ACTIONS(OnChangeNicknameButton)
        VOLATILE(timer, hasTimer, hasChangeNicknameError))

static const MetaRegistration playerNicknameRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowPlayerNicknameWindow, PlayerNicknameWindowViewModel>(scope, Ibo::UI::Root::Background::Blurred);
});

PlayerNicknameWindowViewModel::PlayerNicknameWindowViewModel(std::shared_ptr<MetaModel> meta,
    std::shared_ptr<PlayerChangeNicknameModel> change, std::shared_ptr<IFundsRegulator> funds,
    std::shared_ptr<InventoryPriceViewModelFactory> makePrice, std::shared_ptr<ShowLocalizedTextHint> showHint,
    std::shared_ptr<IPendingScreenBlockerProvider> blocker)
    : configRef(meta->rules.configRef.playerNicknameConfigRef),
      nickname(meta->rules.Get<PlayerNicknameRules>().GetNickname()), _meta(std::move(meta)),
      _rules(_meta->rules.Get<PlayerNicknameRules>()), _change(std::move(change)), _funds(std::move(funds)),
      _showHint(std::move(showHint)), _blocker(std::move(blocker)),
      _price([this] { return &_rules.GetChangeNicknamePrice(); }, ByIdentity(std::move(makePrice)), _meta) {}

String PlayerNicknameWindowViewModel::Correct(const String& text) const {
    const std::u32string allowed = DecodeUtf8(configRef->allowedNicknameSimbols);
    std::u32string characters = DecodeUtf8(configRef->autoUppercaseOnInput ? text.ToUpperInvariant() : text);
    std::erase_if(characters, [&](char32_t character) { return allowed.find(character) == allowed.npos; });
    return EncodeUtf8(characters);
}

TimeSpan PlayerNicknameWindowViewModel::timer() const {
    return _unlockTime ? std::max(*_unlockTime - _meta->rules.time.utcTime(), TimeSpan()) : TimeSpan();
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
    }
}

} // namespace Kvd::Features::PlayerNickname::Presentation
