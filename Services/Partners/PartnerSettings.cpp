#include "Partners/PartnerSettings.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Kvd::Features::Olva {

DESCRIBE(PartnerSettings, FIELDS(FacebookAppId, AppsFlyerDevKey, AppsFlyerAppId, OlvaAppId, OlvaSecretKey, AdMobId,
                              FirebaseAppId, isTcfEnable, didomiApiKey, didomiNoticeId))

PartnerSettings PartnerSettings::Load() {
    if (!Files::Exists(ContentFile("PartnerSettings.json"))) return {};
    const AuthoredFile file = ReadContent("PartnerSettings");
    return AuthoredReader(file).Read<PartnerSettings>(file.Root());
}

} // namespace Kvd::Features::Olva
