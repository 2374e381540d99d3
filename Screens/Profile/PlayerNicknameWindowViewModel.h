#pragma once
#include "PlayerNickname/PlayerChangeNicknameModel.h"
#include "Shell/Blockers/PendingScreenBlocker.h"
#include "Shell/Common/Hints.h"
#include "Shell/Common/ViewModelFactory.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Funds/FundsRegulator.h"
#include "Shell/Items/InventoryPriceViewModel.h"

namespace Kvd::Features::PlayerNickname::Presentation {

struct ShowPlayerNicknameWindow : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

// The player types a new name and confirms it. A refusal keeps the window open and says why.
class PlayerNicknameWindowViewModel final : public Ibo::UI::RootDialog<>,
                                            public Mvvm::IVersioned,
                                            public std::enable_shared_from_this<PlayerNicknameWindowViewModel> {
public:
    PlayerNicknameWindowViewModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<PlayerChangeNicknameModel> change,
        std::shared_ptr<IFundsRegulator> funds, std::shared_ptr<InventoryPriceViewModelFactory> makePrice,
        std::shared_ptr<ShowLocalizedTextHint> showHint, std::shared_ptr<IPendingScreenBlockerProvider> blocker,
        std::shared_ptr<ITimeContext> time);

    int32_t version() const override { return _meta->version() + _version; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }

    const Ref<PlayerNicknameConfigRef> configRef;
    // The text being edited.
    String nickname;
    int32_t refusals = 0; // how many names were refused
    // Returns the character as it goes into the name, or 0 when a name may not contain it.
    char32_t Correct(char32_t character) const;

    std::shared_ptr<InventoryPriceViewModel> changeNicknamePrice() const { return _price.value(); }
    // What the name costs once the free changes are used up.
    const std::shared_ptr<InventoryPriceViewModel> laterPrice;
    bool canBuy() const { return _funds->Check(_rules.GetChangeNicknamePrice()); }
    // The time left until the next change, once a change has been refused. Zero otherwise.
    TimeSpan timer() const;
    bool hasTimer() const { return timer() > TimeSpan(); }
    LocalizedStringId changeNicknameError() const;
    bool hasChangeNicknameError() const { return changeNicknameError() != LocalizedStringId(); }

    // Is ignored while a change is under way.
    void OnChangeNicknameButton();

private:
    using Status = ServerProtocol::Datapackets::ChangeNicknameStatus;

    Async<> ChangeNickname();

    const std::shared_ptr<MetaModel> _meta;
    const PlayerNicknameRules& _rules;
    const std::shared_ptr<PlayerChangeNicknameModel> _change;
    const std::shared_ptr<IFundsRegulator> _funds;
    const std::shared_ptr<ShowLocalizedTextHint> _showHint;
    const std::shared_ptr<IPendingScreenBlockerProvider> _blocker;
    const std::shared_ptr<ITimeContext> _time;
    const CachedChild<InventoryPriceViewModel> _price;
    Status _status = Status::Success;
    std::optional<DateTime> _unlockTime;
    bool _isBusy = false;
    int32_t _version = 0;
};
DESCRIBED(PlayerNicknameWindowViewModel)

} // namespace Kvd::Features::PlayerNickname::Presentation

using Kvd::Features::PlayerNickname::Presentation::ShowPlayerNicknameWindow;
