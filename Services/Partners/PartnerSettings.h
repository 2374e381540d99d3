#pragma once
#include "Types/Type.h"

namespace Kvd::Features::Olva {

// The ids and keys that a build has with its partners. They are read from "PartnerSettings.json" in the content folder,
// which is not kept in the repository; without that file all are empty, which suits the local stand-in.
struct PartnerSettings {
    String FacebookAppId = "", AppsFlyerDevKey = "", AppsFlyerAppId = "", OlvaAppId = "", OlvaSecretKey = "";
    String AdMobId = "", FirebaseAppId = "";
    bool isTcfEnable = true;
    String didomiApiKey = "", didomiNoticeId = "";

    static PartnerSettings Load();
};
DESCRIBED(PartnerSettings)
using IOlvaConsts = PartnerSettings;
using ITcfConst = PartnerSettings;

} // namespace Kvd::Features::Olva

using Kvd::Features::Olva::IOlvaConsts;
using Kvd::Features::Olva::PartnerSettings;
