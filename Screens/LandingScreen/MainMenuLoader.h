#pragma once
#include "Records/Interface.h"
#include "Shell/Navigation/NavigationInteractor.h"

namespace Kvd::UI::Meta {

// Opens the cheat window. It is bound only when the program was started with cheats.
struct EnableMetaCheats : std::function<void()> {
    using function::function;
};

// Puts the player on the Home page with both bars, when the meta game starts and after each run.
class MainMenuLoader final : public IDisposable {
public:
    explicit MainMenuLoader(OwnScope scope);
    void Dispose() override;

    // Completes when the page can be seen. A bar that is still shown stays.
    Async<> Load(const CancellationToken& token) { return LoadAfterGamePlay({}, token); }
    Async<> LoadAfterGamePlay(std::optional<GameResultStatus> status, const CancellationToken& token);
    Async<> LoadVariant(Ref<LandingScreenVariantRef> variant, CancellationToken token);
    // Takes the 3D lobby away, as a run needs it.
    void UnloadLobby() const;
    // Returns one of the variants that fit the result at random, or else the one for any result.
    Ref<LandingScreenVariantRef> GetScreenVariant(std::optional<GameResultStatus> status) const;
    static bool IsMatchingVariant(const LandingScreenVariantRef& variant, std::optional<GameResultStatus> status);

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    // The back key found no dialog: it leads to the Home page, and there asks whether to leave.
    void OnBack() const;
    // A page that has closed itself leads there too.
    void KeepAPageOpen() const;

    const OwnScope _scope;
    CancellationSource _lifetime;
    Disposable _backHandler, _watching;
    mutable TaskScope _tasks;
};

} // namespace Kvd::UI::Meta
