#pragma once
#include "Environment/PlayerInfoHolder.h"
#include "Shell/Common/Hints.h"

namespace Kvd::Ibo::UI::Meta {

class CopyToClipboardButtonViewModel final {
public:
    CopyToClipboardButtonViewModel(String valueToCopy, std::shared_ptr<ShowLocalizedTextHint> showHint)
        : _valueToCopy(std::move(valueToCopy)), _showHint(std::move(showHint)) {}

    void OnButtonPressed() const;

private:
    const String _valueToCopy;
    const std::shared_ptr<ShowLocalizedTextHint> _showHint;
};
DESCRIBED(CopyToClipboardButtonViewModel)

// A player's id, with a button that copies it.
struct PlayerIdViewModel final {
    PlayerIdViewModel(String id, std::shared_ptr<ShowLocalizedTextHint> showHint)
        : playerId(std::move(id)),
          copyToClipboard(std::make_shared<CopyToClipboardButtonViewModel>(playerId, std::move(showHint))) {}

    const String playerId;
    const std::shared_ptr<CopyToClipboardButtonViewModel> copyToClipboard;
};
DESCRIBED(PlayerIdViewModel)

// Makes the local player's.
struct PlayerIdViewModelFactory : std::function<std::shared_ptr<PlayerIdViewModel>()> {
    using function::function;
};

} // namespace Kvd::Ibo::UI::Meta

using Kvd::Ibo::UI::Meta::CopyToClipboardButtonViewModel;
using Kvd::Ibo::UI::Meta::PlayerIdViewModel;
using Kvd::Ibo::UI::Meta::PlayerIdViewModelFactory;
