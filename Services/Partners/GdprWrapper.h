#pragma once
#include "Partners/IPartnerSdk.h"
#include "Partners/PartnerSettings.h"

namespace Kvd::Features::Olva {

// Shows the agreement, and returns whether the player accepted it.
struct ShowGDPRConfirmDialog : std::function<Async<bool>()> {
    using function::function;
};

class GdprWrapper final : public std::enable_shared_from_this<GdprWrapper> {
public:
    GdprWrapper(
        std::shared_ptr<IPartnerSdk> sdk, std::shared_ptr<PartnerSettings> settings, ShowGDPRConfirmDialog showDialog)
        : _sdk(std::move(sdk)), _settings(std::move(settings)), _showDialog(std::move(showDialog)) {}

    // Returns whether the player has accepted the publisher's agreement. Asks him if the SDK says so.
    Async<bool> Check();

private:
    std::shared_ptr<IPartnerSdk> _sdk;
    std::shared_ptr<PartnerSettings> _settings;
    ShowGDPRConfirmDialog _showDialog;
};
using IGdpr = GdprWrapper;

} // namespace Kvd::Features::Olva

using Kvd::Features::Olva::IGdpr;
using Kvd::Features::Olva::ShowGDPRConfirmDialog;
