#include "MetaCheats/MetaCheats.h"
#include "Records/GameConfig.h"
#include "Screens/LandingScreen/MainMenuLoader.h"

namespace Kvd::Fyr::Meta {

static const MetaCheatsFolder landingScreenCheats(
    "LandingScreen", [](Jub::DI::IScope& meta, const String& path, Cheats::CheatItems& items) {
        using Variant = Ref<LandingScreenVariantRef>;
        const List<Variant>& variants = meta.Resolve<IReference>()->GetAll<LandingScreenVariantRef>();
        Cheats::CheatBuilder::Configure("set-variant", path)
            .AddParam<Variant>("variant", variants[0])
            .WithUserInfo([](Variant variant) {
            return variant->id.id;
        }).AddTo(items, [&meta](Variant variant) {
            RunCheat(meta, meta.Resolve<UI::Meta::MainMenuLoader>()->LoadVariant(variant, {}));
        });
    });

} // namespace Kvd::Fyr::Meta
