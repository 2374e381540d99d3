#pragma once
#include "Partners/IPartnerSdk.h"
#include "Partners/PartnerSettings.h"

namespace Kvd::Features::Olva {

// Shows the agreement, and returns whether the player accepted it.
struct ShowGDPRConfirmDialog : std::function<Async<bool>()> {
    using function::function;
};

enum class CCPAUserPreference : int32_t { Share, NotSharing };

class GdprWrapper final : public std::enable_shared_from_this<GdprWrapper> {
public:
    GdprWrapper(
        std::shared_ptr<IPartnerSdk> sdk, std::shared_ptr<PartnerSettings> settings, ShowGDPRConfirmDialog showDialog)
        : _sdk(std::move(sdk)), _settings(std::move(settings)), _showDialog(std::move(showDialog)) {}

    // Returns whether the player has accepted the publisher's agreement. Asks him if the SDK says so.
    Async<bool> Check();

    // Returns whether the player's region has the right to stop the sharing of personal data.
    bool ShouldShowCCPAButton() const { return _sdk->Call(OLVA::Modules::Gdpr, "shouldShowCCPAButton").Bool(); }
    CCPAUserPreference CurrentCCPAUserPreference() const {
        return static_cast<CCPAUserPreference>(
            _sdk->Call(OLVA::Modules::Gdpr, "getCurrentCCPAUserPreference").Integer());
    }
    void SetUserChangedCCPAPreference(CCPAUserPreference preference) {
        _sdk->Call(OLVA::Modules::Gdpr, "setUserChangedCCPAPreference", static_cast<int32_t>(preference));
    }

private:
    std::shared_ptr<IPartnerSdk> _sdk;
    std::shared_ptr<PartnerSettings> _settings;
    ShowGDPRConfirmDialog _showDialog;
};
using IGdpr = GdprWrapper;

} // namespace Kvd::Features::Olva

using Kvd::Features::Olva::IGdpr;
using Kvd::Features::Olva::ShowGDPRConfirmDialog;
