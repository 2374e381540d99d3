#include "Screens/Boot/RootLoadingViewModel.h"

#include "Scene/Application.h"
#include "Shell/Common/TextFormatUtils.h"
#include "Streams/Interval.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::UI::Root {

DESCRIBE(RootLoadingViewModel,
    BASE(IRootDialogNoRxViewModel) BASE(ICustomBackButtonHandler) PROPERTIES(splashUrl, speed, downloaded, download,
        timeLeft, progress, progressNormalized, downloading, hasSpeed) IMMUTABLE(splashUrl)
        VOLATILE(speed, downloaded, download, timeLeft, progress, progressNormalized, downloading, hasSpeed))

constexpr const char* RootLoadingSplashScreenUrl = "RootLoadingSplashScreenUrl";

RootLoadingViewModel::RootLoadingViewModel(std::shared_ptr<const Features::DLC::DlcLoadingRootGateNotify> gate,
    std::shared_ptr<ILocalization> localization, std::shared_ptr<Preferences> preferences)
    : splashUrl(preferences->GetText(RootLoadingSplashScreenUrl)), _gate(std::move(gate)),
      _localization(std::move(localization)), _preferences(std::move(preferences)),
      _seconds(Interval(Application::Get().UnscaledFrames(), 1).Subscribe([this] { Refresh(); })) {}

void RootLoadingViewModel::SetSplashScreenUrl(const String& url) {
    _preferences->SetText(RootLoadingSplashScreenUrl, url);
}

void RootLoadingViewModel::Refresh() {
    const auto& gate = _gate->viewModel;
    downloading = gate && gate->IsDownloading();
    speed = gate ? gate->GetLocalizedLastDownloadedBytes() : String();
    downloaded = gate ? gate->GetLocalizedDownloaded() : String();
    download = gate ? gate->GetLocalizedDownload() : String();
    progress = gate ? gate->GetDownloadPercents() : 0;
    progressNormalized = gate ? gate->GetDownloadProgress() : 0;
    hasSpeed = gate && gate->IsDownloading() && gate->GetDownloadTimeLeft() < TimeSpan::Day;
    timeLeft = TextFormatUtils::FormatTimeLeftLong(gate ? gate->GetDownloadTimeLeft() : TimeSpan(), *_localization);
}

} // namespace Kvd::Ibo::UI::Root
