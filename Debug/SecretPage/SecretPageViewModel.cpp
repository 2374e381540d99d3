#include "SecretPage/SecretPageViewModel.h"

#include "Adverts/AdShowModel.h"
#include "BuildTag/BuildInfo.h"
#include "Current/GameState.h"
#include "Environment/RuntimeGameProperties.h"
#include "Partners/OlvaDevice.h"
#include "Partners/OlvaWrapper.h"
#include "Purchases/IBank.h"
#include "Quality/QelQualitySettings.h"
#include "Records/Advertising.h"
#include "Rules/MetaModel.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/Protocol/StartSession.h"
#include "Screens/Store/StoreProductViewModel.h"
#include "Shell/Common/SecretPageLauncherViewModel.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Text/Format.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(
    SecretPageViewModel, BASE(IRootDialogNoRxViewModel) PROPERTIES(textSecret, testIapProduct) IMMUTABLE(textSecret))

namespace {

using EngineBuildSystem::BuildInfo;
using Jub::DI::IScope;

const MetaScopeEntry secretPageRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowSecretDialog, SecretPageViewModel>(scope, Root::Background::Blurred);
});

struct Row {
    String label, value;
};

// Returns the rows, indented below the title if there is one, and an empty line.
String Group(std::string_view title, const std::vector<Row>& rows) {
    String text = title.empty() ? "" : Format("<b>{0}</b>\n", title);
    for (const auto& [label, value] : rows)
        text = text + Format("{0}<b>{1}:</b> {2}\n", title.empty() ? "" : "  ", label, value);
    return text + "\n";
}

String Masked(const String& secret) { return std::string(secret.Length(), '*'); }

String DescribeBuildAndServer(IScope& scope) {
    const auto server = scope.Resolve<Portable::Datapackets::ServerInfo>();
    String regions = "";
    for (const auto& region : server->regions)
        regions = regions + "\n Name:" + region.name + "\n  Host:" + region.pingHost;
    const DateTime created = scope.Resolve<MetaModel>()->rules.gameState->creationTime;
    return Group("", {{"ENGINE VERSION", BuildInfo::bundleVersion}}) +
           Group("", {{"BASE URL", scope.Resolve<RuntimeGameProperties>()->baseUrl},
                         {"REFERENCE ID", scope.Resolve<IReference>()->id()},
                         {"PLAYER ID", *scope.Resolve<String>("playerId")}}) +
           Group("", {{"CREATION TIME", Format("{0:MM/dd/yyyy HH:mm:ss}", created)}}) +
           Group("BUILD INFO", {{"BUILD TAG", BuildInfo::buildTag()}, {"APK CERTIFICATES", ""},
                                   {"BUNDLE ID", "roomfall"}, {"BUNDLE VERSION", BuildInfo::bundleVersion}}) +
           Group("SERVER",
               {{"BKS BUILD TAG", server->bksBuildTag}, {"PLX BUILD TAG", server->plxBuildTag}, {"REGIONS", regions}});
}

String DescribePublisher(IScope& scope) {
    const auto settings = scope.Resolve<PartnerSettings>();
    const auto mediator = scope.Resolve<IAdShowModel>()->GetAdMediatorRef().As<IronSourceMediatorRef>();
    const bool hasKey = mediator && !mediator->appKey.IsNullOrEmpty();
    return (hasKey ? Group("IRON SOURCE", {{"ID", Masked(mediator->appKey)}}) : "") +
           Group("JUBON", {{"EDGE URL", scope.Resolve<EnvironmentState>()->bksUrl}}) +
           Group(
               "OLVA", {{"APP ID", settings->OlvaAppId}, {"CLIENT SECRET KEY", Masked(settings->OlvaSecretKey)},
                           {"USER ID", scope.Resolve<IOlva>()->userId()},
                           {"APPSFLYER DEV KEY", Masked(settings->AppsFlyerDevKey)}, {"ADMOB ID", settings->AdMobId}}) +
           Group("Firebase", {{"APP ID", settings->FirebaseAppId}});
}

String DescribeDevice(IScope& scope) {
    const SystemInfo& system = SystemInfo::Current();
    const auto quality = scope.Resolve<Common::QualitySettings::QelQualitySettings>();
    const int32_t tier = Common::QualitySettings::QelQualityConfiguration::BuiltIn()->map.Evaluate(system);
    return Group("SYSTEM INFO",
               {{"DEVICE TYPE", "OpenGLCore"}, {"DEVICE NAME", system.graphicsVersion},
                   {"MULTITHREADING RENDERING", Engine::ToText(false)}, {"GPU SKINNING", Engine::ToText(true)}}) +
           Group("QUALITY", {{"DEVICE ID", tier < 0 ? "androidUnknown" : Format("androidTier{0}", std::min(tier, 6))},
                                {"CURRENT PRESENT NAME", quality->currentPreset()->_presetName},
                                {"ANALYTIC DEVICE ID", QualitySettings::DeviceInfo::AnalyticDeviceId()},
                                {"ANDROID DEVICE TIER", Engine::ToText(tier)}});
}

String DescribeBank(const IBank& bank) {
    String products = "";
    for (const auto& [id, formattedPrice] : bank.products()) products = products + "," + id + ":" + formattedPrice;
    return Group(
        "BANK", {{"TYPE", Demangle(typeid(bank).name())}, {"AVAILABLE", Engine::ToText(bank.isAvailable())},
                    {"IS LOADING PRODUCTS", Engine::ToText(bank.isLoadingProducts())}, {"PRODUCTS", products}});
}

String DescribePartners(IScope& scope) {
    const auto settings = scope.Resolve<PartnerSettings>();
    const String consent =
        Group("DIDOMI", {{"API KEY", Masked(settings->didomiApiKey)}, {"NOTICE ID", settings->didomiNoticeId}});
    return Group("", {{"IDFA", scope.Resolve<IOlvaDevice>()->IDFA()}}) +
           Group("FACEBOOK", {{"APP ID", settings->FacebookAppId}}) + (settings->isTcfEnable ? consent : "");
}

String DescribeAbTests(IScope& scope) {
    std::vector<Row> rows;
    for (const auto& [key, value] : *scope.Resolve<Map<String, String>>("abTestingResolution"))
        if (!key.StartsWith("localizationMap")) rows.push_back({key, value});
    return Group("AB TESTING", rows);
}

std::shared_ptr<Store::View::IStoreProductViewModel> MakeTestProduct(IStoreViewModelsFactory& store) {
    const auto id = store.catalog().GetStoreProductIdByRef(store.catalog().storeSettings()->testIapProductRef);
    return id ? store.GetProduct(*id) : nullptr;
}

} // namespace

SecretPageViewModel::SecretPageViewModel(OwnScope scope)
    : textSecret(DescribeBuildAndServer(*scope) + DescribePublisher(*scope) + DescribeDevice(*scope) +
                 DescribeBank(*scope->Resolve<IBank>()) + DescribePartners(*scope) + DescribeAbTests(*scope)),
      testIapProduct(MakeTestProduct(*scope->Resolve<IStoreViewModelsFactory>())) {}

} // namespace Kvd::Ibo::UI::Meta
