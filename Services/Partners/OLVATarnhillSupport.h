#pragma once
#include "Partners/IPartnerSdk.h"

namespace OLVA {

// The bridge to the publisher's support widget.
class OLVATarnhillSupport final {
public:
    struct WidgetPage {
        String Path;

        static const WidgetPage Home, Feedback, TicketsList, Notifications, Search;
    };
    enum class WidgetTheme : int32_t { Light, Dark, DarkOrange, DeviceTheme = 30 };
    struct Credential {
        enum class SocialNetwork : int32_t { Facebook, Tarnhill } Network;
        String Token;
    };
    // The texts of the widget's dialogs: each has a title, a message and the captions of its buttons.
    struct Localization {
        List<String> errorDialog, writePermissionRationaleDialog, writePermissionSettingsDialog;
    };
    struct WidgetConfig {
        List<Credential> Credentials;
        WidgetPage Page = WidgetPage::Home;
        WidgetTheme Theme = WidgetTheme::Light;
        String Language, ExtraParameters, AuthCode;
        std::optional<Localization> DialogLocalization;
        bool Fullscreen = false, ShowErrorDialog = false;
    };
    struct Tickets {
        int32_t unreadCount = 0;
        std::optional<OLVAError> error;
    };

    explicit OLVATarnhillSupport(std::shared_ptr<IPartnerSdk> sdk) : _sdk(std::move(sdk)) {}

    bool IsPresent() const { return _sdk->HasModule(Modules::Support); }
    // Finishes when the widget has closed, with its error if there was one.
    Async<std::optional<OLVAError>> Show(const WidgetConfig& config);
    Async<Tickets> CheckTicketsAsync();

private:
    std::shared_ptr<IPartnerSdk> _sdk;
};

} // namespace OLVA
