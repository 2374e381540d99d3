#include "Partners/TarnlineSupport.h"

#include "Diagnostics/Log.h"
#include "Platform/Information.h"
#include "Scene/Application.h"
#include "Streams/Interval.h"

#include <fstream>

namespace Kvd::Support {

TarnlineSupport::TarnlineSupport(std::shared_ptr<IPartnerSdk> sdk, std::shared_ptr<ILocalization> localization,
    std::shared_ptr<Preferences> preferences, std::function<void()> onShowFailed)
    : _widget(std::move(sdk)), _preferences(std::move(preferences)), _onShowFailed(std::move(onShowFailed)) {
    const auto text = [&](const char* id) { return localization->GetStringSafe(LocalizedStringId(id)); };
    _widgetConfig.DialogLocalization = OLVA::OLVATarnhillSupport::Localization{
        {text("LID_TARNLINESUPPORT_ERROR_TITLE"), text("LID_TARNLINESUPPORT_ERROR_MESSAGE"),
            text("LID_TARNLINESUPPORT_ERROR_BUTTON_TEXT")},
        {text("LID_TARNLINESUPPORT_RATIONALDIALOG_HEADER"), text("LID_TARNLINESUPPORT_RATIONALDIALOG_TEXT"),
            text("LID_OK"), text("LID_CANCEL")},
        {text("LID_TARNLINESUPPORT_SETTINGDIALOG_HEADER"), text("LID_TARNLINESUPPORT_SETTINGDIALOG_MESSAGE"),
            text("LID_SETTINGS"), text("LID_CANCEL")}};
}

void TarnlineSupport::Init() {
    _polling = Interval(Application::Get().UnscaledFrames(), 60).Subscribe([this] {
        if (!_isShowTaskActive) CheckTickets().Detach();
    });
    CheckTickets().Detach();
}

Async<> TarnlineSupport::CheckTickets() {
    try {
        const OLVA::OLVATarnhillSupport::Tickets tickets = co_await _widget.CheckTicketsAsync();
        _newTickets = tickets.unreadCount + _preferences->GetInt(CheatTicketsCountKey) > 0;
        _version++;
        if (tickets.error && tickets.error->Code != 0)
            SetTicketsError(tickets.error->Description, ToText(*tickets.error));
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const std::exception&) {
        SetTicketsError(ErrorText(std::current_exception()), ErrorText(std::current_exception()));
    }
}

void TarnlineSupport::SetTicketsError(const String& description, const String& logged) {
    _ticketsError = description;
    _version++;
    LOG(Error, logged);
}

void TarnlineSupport::AddCommonExtraParams() {
    using namespace Jub::Platform::Information;
    const std::string battery = "/sys/class/power_supply/BAT0/";
    float percent = -100; // the level is -1 without a battery
    std::string status = "Unknown";
    if (std::ifstream file(battery + "capacity"); file) file >> percent;
    if (std::ifstream file(battery + "status"); file) std::getline(file, status);
    SetExtraParams(OLVA::Record("BatteryLevel", ToText(percent / 100), "BatteryStatus",
        status == "Not charging" ? "NotCharging" : status, "DeviceStorage",
        Format("{0} / {1}", GetFileSystemFreeSize(), GetFileSystemSize()))
            .ToJson());
}

Async<> TarnlineSupport::ShowWidget(WidgetPage page) {
    if (std::exchange(_isShowTaskActive, true)) co_return;
    _newTickets = false;
    _widgetConfig.Page = page;
    _version++;
    const std::optional<OLVA::OLVAError> error = co_await _widget.Show(_widgetConfig);
    co_await CheckTickets();
    _isShowTaskActive = false;
    _version++;
    if (!error) co_return;
    LOG(Warn, error->Description);
    _onShowFailed();
}

} // namespace Kvd::Support
