/*
 * Checks whether an interstitial is due and carries its show through from start to end. Execute
 * requests the first load, asks the rules what was triggered, and then either starts Show or
 * resets the trigger if no advert is ready. Show reports to the model and the analytics, and
 * requests the advert for the next time.
 */
#include "Screens/Advertising/InterstitialService.h"

#include "Records/Advertising.h"

namespace Kvd::Advertising {

void InterstitialService::Execute() {
    // The version is stored only after these checks pass, so a change made during a show or while
    // the player is busy is still examined later.
    if (_isShowing || _prevVersion == _model->version() || !_model->rules.IsFeatureAvailable() ||
        !IsPlayerIdle(*_root, *_navigator))
        return;
    if (!std::exchange(_isInterstitialAdLoaded, true)) _advertising->LoadInterstitialAd();
    _prevVersion = _model->version();

    const std::optional<InterstitialAdId> due = _model->rules.GetTriggered();
    if (!due) return;
    if (_advertising->IsInterstitialAdReady(_model->rules.GetPlacementRef(*due)->name))
        Show(*due).Detach();
    else
        _model->Reset(*due);
}

// A show that fails or is cancelled counts too, so that it is not tried again at once.
Async<> InterstitialService::Show(InterstitialAdId id) {
    _isShowing = true;
    // Clears the flag however the coroutine ends; if it stayed set, Execute would return early
    // from then on.
    const Disposable done([this] { _isShowing = false; });
    const AdPlacementName name = _model->rules.GetPlacementRef(id)->name;
    _model->OnShowStarted(id);
    _analytics->LogInterstitialAdBegin(id, name);
    const double start = Application::Get().GetTime().unscaled;

    const Async<AdShowResult> showing = _advertising->ShowInterstitialAd(name, _lifetime.Token());
    co_await showing.Ended();
    std::optional<int64_t> revenueMicros;
    // A cancelled or faulted show has no result to read. It logs no end, and the model gets an
    // empty revenue.
    if (!showing.IsCanceled() && !showing.IsFaulted()) {
        const AdShowResult& result = showing.Result();
        revenueMicros = ToRevenueMicros(result.revenue);
        // The cast drops the fraction: a show of 29.8 seconds is logged as 29.
        _analytics->LogInterstitialAdEnd(id, name, result.IsSucceeded(),
            static_cast<int32_t>(Application::Get().GetTime().unscaled - start), result.adNetwork, result.error);
    }
    _model->OnShowEnded(id, revenueMicros);
    // Cancellation comes from TearDown, after which no further advert is wanted.
    if (!showing.IsCanceled()) _advertising->LoadInterstitialAd();
}

} // namespace Kvd::Advertising
