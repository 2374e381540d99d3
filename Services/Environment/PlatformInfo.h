#pragma once
#include "Localization/Localization.h"
#include "Records/PlayerConditions.h"
#include "Rules/Protocol/StartSession.h"
#include "Server/NewTransport/EnvironmentState.h"

namespace Kvd::Ibo {

// The data about this device that servers get. A desktop uses the data of the Android platform.
class PlatformInfo final {
public:
    explicit PlatformInfo(std::shared_ptr<ILocalization> localization) : _localization(std::move(localization)) {}

    // The language, with its script if it has one: "en", "zh-Hans".
    String GetLocale() const {
        const Localization::Locale& locale = _localization->locale();
        return locale.script.IsNullOrEmpty() ? locale.language : locale.language + "-" + locale.script;
    }
    Platform GetPlatform() const { return Platform::Android; }
    String GetPlatformName() const { return EnvironmentState::CurrentPlatform; }
    String GetDeviceName() const { return "pc"; }

private:
    std::shared_ptr<ILocalization> _localization;
};
using IPlatformInfo = PlatformInfo;

} // namespace Kvd::Ibo

using Kvd::Ibo::IPlatformInfo;
