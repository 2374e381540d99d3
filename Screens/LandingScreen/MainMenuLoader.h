#pragma once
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

private:
    // The back key found no dialog: it leads to the Home page, and there asks whether to leave.
    void OnBack() const;
    // A page that has closed itself leads there too.
    void KeepAPageOpen() const;

    const OwnScope _scope;
    CancellationSource _lifetime;
    Disposable _backHandler, _watching;
};

} // namespace Kvd::UI::Meta
