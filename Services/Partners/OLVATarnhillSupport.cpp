#include "Partners/OLVATarnhillSupport.h"

namespace OLVA {

using Support = OLVATarnhillSupport;

const Support::WidgetPage Support::WidgetPage::Home{"/"}, Support::WidgetPage::Feedback{"/feedback/"},
    Support::WidgetPage::TicketsList{"/ticket/list/"}, Support::WidgetPage::Notifications{"/notifications/"},
    Support::WidgetPage::Search{"/search/"};

static Node ToNative(const List<String>& texts) {
    NodeList items;
    for (const String& text : texts) items.Add(text);
    return items;
}

static Node ToNative(const std::optional<Support::Localization>& texts) {
    if (!texts) return nullptr;
    return Record("setErrorDialogParams", ToNative(texts->errorDialog), "setWritePermissionRationaleDialogParams",
        ToNative(texts->writePermissionRationaleDialog), "setWritePermissionSettingsDialogParams",
        ToNative(texts->writePermissionSettingsDialog));
}

static const char* ToNative(Support::WidgetTheme theme) {
    switch (theme) {
    case Support::WidgetTheme::Dark: return "DARK";
    case Support::WidgetTheme::DarkOrange: return "DARK_ORANGE";
    case Support::WidgetTheme::DeviceTheme: return "SYSTEM";
    default: return "LIGHT";
    }
}

static Node ToNative(const Support::WidgetConfig& config) {
    NodeList credentials;
    for (const Support::Credential& credential : config.Credentials)
        credentials.Add(Record("network",
            credential.Network == Support::Credential::SocialNetwork::Tarnhill ? "TARN_HILL" : "FACEBOOK", "token",
            credential.Token));
    return Record("setPage", config.Page.Path.IsNull() ? Support::WidgetPage::Home.Path : config.Page.Path,
        "setLocalization", ToNative(config.DialogLocalization), "setAuthCode", config.AuthCode, "setTheme",
        ToNative(config.Theme), "setExtraParameters", config.ExtraParameters, "setLanguage", config.Language,
        "setFullscreen", config.Fullscreen, "setShowErrorDialog", config.ShowErrorDialog, "addAuthentication",
        std::move(credentials));
}

static Async<std::optional<OLVAError>> ErrorOf(Async<NodeList> answer) {
    const NodeList error = co_await std::move(answer);
    co_return OLVAError::From(error[0]);
}

Async<std::optional<OLVAError>> Support::Show(const WidgetConfig& config) {
    return ErrorOf(_sdk->Ask(Modules::Support, "show", ToNative(config)));
}

Async<Support::Tickets> Support::CheckTicketsAsync() {
    const NodeList countAndError = co_await _sdk->Ask(Modules::Support, "checkTickets");
    co_return Tickets{static_cast<int32_t>(countAndError[0].Integer()), OLVAError::From(countAndError[1])};
}

} // namespace OLVA
