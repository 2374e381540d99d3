#include "MetaCheats/MetaCheats.h"
#include "Partners/TcfService.h"
#include "Screens/Advertising/AdvertisingWindows.h"

namespace Kvd::Fyr::Meta {

// Shows which adverts could be watched now, and the player's consent to them.
static const MetaCheatsFolder advertisingCheats(
    "Adverts", [](Jub::DI::IScope& meta, const String& path, Cheats::CheatItems& items) {
        using namespace Advertising::Presentation;
        Cheats::CheatBuilder::Configure("placements", path).AddTo(items, [&meta] {
            RunCheat(meta, (*meta.Resolve<ShowAdPlacementStatusWindow>())({}));
        });
        Cheats::CheatBuilder::Configure("interstitials", path).AddTo(items, [&meta] {
            RunCheat(meta, (*meta.Resolve<ShowInterstitialPlacementStatusWindow>())({}));
        });
        const auto consent = meta.Resolve<ITcfService>();
        Cheats::CheatBuilder::Configure("show-preferences", path)
            .WithUserInfo([consent] {
            return String(Features::TcfManagement::Services::GetStateMessage(consent->state()));
        }).AddTo(items, [consent] { consent->ShowAgreement(); });
    });

} // namespace Kvd::Fyr::Meta
