#pragma once
#include "Files/Preferences.h"
#include "Localization/Localization.h"
#include "Mvvm/Versioned.h"
#include "Partners/OLVATarnhillSupport.h"
#include "Streams/Subject.h"

namespace Kvd::Support {

using WidgetPage = OLVA::OLVATarnhillSupport::WidgetPage;

// Opens the publisher's support widget, and polls the player's tickets once a minute.
class TarnlineSupport final : public Mvvm::IVersioned,
                              public IDisposable,
                              public std::enable_shared_from_this<TarnlineSupport> {
public:
    // A cheat stores a number of unread tickets under this preference; it is added to what the SDK reports.
    static constexpr const char* CheatTicketsCountKey = "TarnlineSupport_Mock_TicketsCount";

    // `onShowFailed` is called when the widget could not be shown.
    TarnlineSupport(std::shared_ptr<IPartnerSdk> sdk, std::shared_ptr<ILocalization> localization,
        std::shared_ptr<Preferences> preferences, std::function<void()> onShowFailed);
    void Dispose() override { _polling.Dispose(); }

    int32_t version() const override { return _version; }
    // Returns false where this build has no widget: then nothing should lead to it.
    bool isAvailable() const { return _widget.IsPresent(); }
    bool newTickets() const { return _newTickets; }
    // The last error of a poll; absent until there is one.
    const String& ticketsError() const { return _ticketsError; }

    // Starts polling.
    void Init();
    Async<> CheckTickets();

    // Attaches the state of the battery and the disk to the player's requests.
    void AddCommonExtraParams();
    void SetExtraParams(String text) { _widgetConfig.ExtraParameters = std::move(text); }
    // Does nothing while the widget is open.
    void Show(WidgetPage page) { ShowWidget(std::move(page)).Detach(); }

private:
    Async<> ShowWidget(WidgetPage page);
    void SetTicketsError(const String& description, const String& logged);

    OLVA::OLVATarnhillSupport _widget;
    OLVA::OLVATarnhillSupport::WidgetConfig _widgetConfig;
    std::shared_ptr<Preferences> _preferences;
    int32_t _version = 0;
    bool _newTickets = false, _isShowTaskActive = false;
    String _ticketsError;
    std::function<void()> _onShowFailed;
    Disposable _polling;
};
using ITarnlineSupport = TarnlineSupport;

} // namespace Kvd::Support

using Kvd::Support::ITarnlineSupport;
