#include "MetaCheats/MetaCheats.h"
#include "Partners/TarnlineSupport.h"
#include "Text/Format.h"

namespace Kvd::Fyr::Meta {

// The tickets of the support widget.
static const MetaCheatsFolder olvaCheats(
    "Support", [](Jub::DI::IScope& meta, const String& path, Cheats::CheatItems& items) {
        constexpr const char* key = ITarnlineSupport::CheatTicketsCountKey;
        const auto preferences = meta.Resolve<Preferences>();
        Cheats::CheatBuilder::Configure("set-tickets-count", path)
            .AddParam<int32_t>("value", 1)
            .WithUserInfo([=](int32_t) {
            return Format("Current tickets count is {0}", preferences->GetInt(key));
        }).AddTo(items, [=](int32_t value) { preferences->SetInt(key, value); });
        Cheats::CheatBuilder::Configure("check-tickets-count", path).AddTo(items, [&meta] {
            RunCheat(meta, meta.Resolve<ITarnlineSupport>()->CheckTickets());
        });
    });

} // namespace Kvd::Fyr::Meta
