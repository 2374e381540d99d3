/*
 * Offers bindings a single yes-or-no value, which is read from the interstitial rules at each
 * call, so no copy is kept here that could fall behind the player's state.
 */
#pragma once
#include "Advertising/InterstitialAdRules.h"
#include "Rules/MetaModel.h"

namespace Kvd::Advertising::Presentation {

// Tells the store's screens whether adverts interrupt this player.
class InterstitialViewModel final {
public:
    explicit InterstitialViewModel(std::shared_ptr<MetaModel> meta) : _meta(std::move(meta)) {}

    bool IsFeatureAvailable() const { return _meta->rules.Get<InterstitialAdRules>().IsFeatureAvailable(); }

private:
    const std::shared_ptr<MetaModel> _meta;
};
DESCRIBED(InterstitialViewModel)

} // namespace Kvd::Advertising::Presentation

using Kvd::Advertising::Presentation::InterstitialViewModel;
