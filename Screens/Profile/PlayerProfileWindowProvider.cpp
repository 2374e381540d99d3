/*
 * Handles the two requests to show a profile, and registers the view models and windows they need.
 * For the local player the data is at hand, and a loop running beside the window refreshes it
 * whenever the meta model's version changes. For another player the data is first fetched behind a
 * pending screen, and known failures end in a hint instead of a window. Both paths end in Show,
 * which owns _window for as long as the window is up; a request that finds it set is logged and
 * dropped.
 */
#include "DI/BindDelegate.h"
#include "Diagnostics/Log.h"
#include "PlayerProfile/PlayerProfileModel.h"
#include "Scene/Application.h"
#include "Screens/Profile/PlayerProfileWindowViewModel.h"
#include "Shell/Blockers/PendingScreenBlocker.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::PlayerProfile::Presentation {

// Opens the profile window, one at a time, and keeps the local player's up to date.
class PlayerProfileWindowProvider final : public IDisposable {
public:
    PlayerProfileWindowProvider(std::shared_ptr<MetaModel> meta, std::shared_ptr<PlayerProfileModel> model,
        std::shared_ptr<Ibo::UI::Root::IRootViewModel> root,
        std::shared_ptr<PlayerProfileWindowViewModelFactory> makeWindow,
        std::shared_ptr<IPendingScreenBlockerProvider> blocker, std::shared_ptr<ShowLocalizedTextHint> showHint)
        : _meta(std::move(meta)), _model(std::move(model)), _root(std::move(root)), _makeWindow(std::move(makeWindow)),
          _blocker(std::move(blocker)), _showHint(std::move(showHint)) {}

    // Cancels a profile fetch that is still under way. The refresh loop has a token of its own and
    // ends with its window.
    void Dispose() override { _lifetime.Cancel(); }

    Async<> ShowLocalPlayerProfileWindow(CancellationToken token) {
        if (!_model->IsFeatureAvailable()) co_return (*_showHint)(_model->configRef()->lockedHintLid);
        if (IsAlreadyOpen("ShowLocalPlayerProfileWindow")) co_return;
        // Limits the refresh loop to this call. The guard is declared after the source it refers
        // to, so it runs first on the way out, also when Show throws.
        CancellationSource shown;
        const Disposable stop([&] { shown.Cancel(); });
        // May start before the window exists, because the loop waits for a frame before it touches
        // _window, and Show sets _window before it waits for anything.
        FollowLocalProfile(shown.Token()).Detach();
        co_await Show(_model->GetLocalPlayerProfileData(), token);
    }

    Async<> ShowPlayerProfileWindow(String playerId, CancellationToken token) {
        if (IsAlreadyOpen("ShowPlayerProfileWindow")) co_return;
        PlayerProfileData profile;
        try {
            // Tied to the try block, so the pending screen is gone before a hint or the window
            // appears, whether the fetch succeeds or throws.
            const Disposable pending = _blocker->ShowPendingScreen(_model->configRef()->pendingScreenBlockerRef);
            // The fetch listens to the provider's lifetime, not to the caller's token, which only
            // takes effect once the window is shown. Exceptions other than the two below,
            // cancellation included, reach the caller.
            profile = co_await _model->GetPlayerProfileData(playerId, _lifetime.Token());
        } catch (const Model::PlayerProfileNotFoundException&) {
            co_return (*_showHint)(_model->configRef()->playerNotFoundErrorLid);
        } catch (const Model::PlayerProfileFeatureUnavailableException&) {
            co_return (*_showHint)(_model->configRef()->featureUnavailableErrorLid);
        }
        // Checked a second time because another window may have opened during the fetch. Without
        // this, Show would overwrite _window while the first window still relies on it.
        if (!IsAlreadyOpen("ShowPlayerProfileWindow")) co_await Show(std::move(profile), token);
    }

private:
    bool IsAlreadyOpen(const char* request) const {
        if (_window) LOG(Warn, "PlayerProfileWindowViewModel already exists, {0} ignored", request);
        return _window != nullptr;
    }

    Async<> FollowLocalProfile(CancellationToken token) {
        // Starts from the current version, so only later changes cause an update.
        for (int32_t shownVersion = _meta->version();;) {
            co_await Application::Get().NextFrame(token);
            // Stores the new version and compares the old one in a single step. With 7 stored and
            // the model at 9, it stores 9 and updates once, since 7 != 9; the next frame compares
            // 9 with 9 and does nothing. Several changes within a frame thus cost one rebuild.
            if (std::exchange(shownVersion, _meta->version()) != _meta->version())
                _window->InternalUpdate(_model->GetLocalPlayerProfileData());
        }
    }

    Async<> Show(PlayerProfileData profile, CancellationToken token) {
        _window = (*_makeWindow)();
        // Runs on every exit, by closing, cancellation or exception. If _window stayed set, all
        // later requests would be refused as already open.
        const Disposable forget([this] { _window = nullptr; });
        // Has to precede ShowOnce, since a new window has no view models until its first update.
        _window->InternalUpdate(std::move(profile));
        // The hero in the 3D lobby is a part of the profile, and must stay sharp.
        co_await Ibo::UI::Root::ShowOnce(_root, _window, !_window->use3DBackground, token);
    }

    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<PlayerProfileModel> _model;
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    const std::shared_ptr<PlayerProfileWindowViewModelFactory> _makeWindow;
    const std::shared_ptr<IPendingScreenBlockerProvider> _blocker;
    const std::shared_ptr<ShowLocalizedTextHint> _showHint;
    // Set only while Show is running; it doubles as the flag that a window is open.
    std::shared_ptr<PlayerProfileWindowViewModel> _window;
    CancellationSource _lifetime;
};

static const MetaScopeEntry playerProfileRegistration([](Jub::DI::IScopeConfiguration& scope) {
    using Provider = PlayerProfileWindowProvider;
    scope.Bind<Provider>();
    BindFactories<PlayerProfileWindowViewModelFactory, PlayerProfileSummaryViewModelFactory,
        PlayerProfilePlayerIdViewModelFactory, PlayerProfileOutfitViewModelFactory,
        PlayerProfileEquipmentItemViewModelFactory>(scope);
    BindWindow<ShowPlayerProfileEquipmentInstanceDetails, PlayerProfileEquipmentInstanceDetailsWindowViewModel>(
        scope, Ibo::UI::Root::Background::Blurred);
    // Both delegates lead to methods of the provider, so callers can open a profile without
    // knowing this class.
    BindMethod<Ibo::UI::Meta::ShowLocalPlayerProfileWindow>(scope, &Provider::ShowLocalPlayerProfileWindow);
    BindMethod<Ibo::UI::Meta::ShowPlayerProfileWindow>(scope, &Provider::ShowPlayerProfileWindow);
});

} // namespace Kvd::Features::PlayerProfile::Presentation
