/*
 * Simulates adverts by opening a window and turning the way it is closed into a show result. Each
 * kind of advert has one ready flag: a show takes it, and a load sets it again after a delay. A
 * rewarded advert starts out ready and reloads by itself once its window has ended, whereas an
 * interstitial must be loaded with LoadInterstitialAd before every show.
 */
#include "Screens/Advertising/InEditorIronSourceMediator.h"

#include "Scene/Application.h"

namespace Kvd::Advertising::Mediators {

Async<AdShowResult> InEditorIronSourceMediator::ShowRewardedAd(AdPlacementName, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    // Tests and clears the flag in one step, so a second call during the show or the reload gets
    // Unavailable and opens no second window.
    if (!std::exchange(_hasRewarded, false)) co_return AdShowResult::CreateUnavailable();
    rewardedAdStatusChanged.OnNext();
    const auto answer = (*_show)(_window, Ibo::UI::DialogsStack::screenLocker, {}, token);
    co_await answer.Ended();
    // Started before the outcome is judged, so an advert closed early is replaced as well. It is
    // detached, so the caller gets its result without waiting out the loading time.
    Reload(token).Detach();
    // A window without buttons has no outcome to compare with, so closing it in any way counts as
    // watched.
    if (!_window->dialogButtons.IsEmpty() && answer.Result() != _window->dialogButtons.Last()->outcome)
        co_return AdShowResult::CreateFailed(adNetwork, "Closed early");
    co_return AdShowResult::CreateSucceeded(adNetwork, revenue);
}

Async<> InEditorIronSourceMediator::Reload(CancellationToken token) {
    co_await Application::Get().DelayUnscaled(fakeAdLoadingDuration, token);
    _hasRewarded = true;
    rewardedAdStatusChanged.OnNext();
}

Async<AdShowResult> InEditorIronSourceMediator::ShowInterstitialAd(AdPlacementName, CancellationToken token) {
    if (!std::exchange(_hasInterstitial, false)) co_return AdShowResult::CreateUnavailable();
    // The outcome is not looked at: whichever button closes the window, the show succeeds.
    co_await (*_show)(_window, Ibo::UI::DialogsStack::dialogs, {}, token);
    co_return AdShowResult::CreateSucceeded(adNetwork, revenue);
}

Async<AdLoadResult> InEditorIronSourceMediator::LoadInterstitialAd(CancellationToken token) {
    // The divisor is a double, so fractions of a second survive: 2000 gives 2.0, and 2500 would
    // give 2.5.
    co_await Application::Get().DelayUnscaled(interstitialLoadDelayMs / 1000.0, token);
    _hasInterstitial = true;
    co_return AdLoadResult::CreateSucceeded();
}

} // namespace Kvd::Advertising::Mediators
