#pragma once
#include "LoginFlow/SocialNetworkCredentialsModel.h"
#include "Rules/TimeContext.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Tasks/Cancellation.h"

namespace Kvd::LoginFlow::Presentation {

struct IAccountRemoveInfoDialogViewModel : Ibo::UI::IRootDialogNoRxViewModel {
    virtual TimeSpan timeLeft() const = 0;
    virtual bool canCancelDeleteRequest() const = 0;
    virtual void CancelAccountDelete() = 0;
};
DESCRIBED(IAccountRemoveInfoDialogViewModel)

// Tells a player who wanted to be forgotten how long he can still change his mind.
class AccountRemoveInfoDialogViewModel final : public Ibo::UI::RootDialog<IAccountRemoveInfoDialogViewModel>,
                                               public std::enable_shared_from_this<AccountRemoveInfoDialogViewModel> {
public:
    AccountRemoveInfoDialogViewModel(std::shared_ptr<SocialNetworkCredentialsModel> credentials, String restrictionId,
        DateTime removeDate, std::shared_ptr<ITimeContext> clock)
        : _credentials(std::move(credentials)), _restrictionId(std::move(restrictionId)), _removeDate(removeDate),
          _clock(std::move(clock)) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::loadingScreen; }
    TimeSpan timeLeft() const override { return _removeDate - _clock->utcTime(); }
    bool canCancelDeleteRequest() const override { return timeLeft() > TimeSpan(); }
    // Closes the dialog once the server agrees. After a failure the player can try again.
    void CancelAccountDelete() override;

private:
    Async<> Cancel();

    std::shared_ptr<SocialNetworkCredentialsModel> _credentials;
    String _restrictionId;
    DateTime _removeDate;
    std::shared_ptr<ITimeContext> _clock;
    bool _isCancelling = false;
};
DESCRIBED(AccountRemoveInfoDialogViewModel)

// Finishes when the dialog is closed.
struct ShowAccountRemoveInfoDialog : std::function<Async<>(std::shared_ptr<SocialNetworkCredentialsModel> credentials,
                                         String restrictionId, DateTime removeDate, CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::LoginFlow::Presentation
