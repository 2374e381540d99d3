#include "Core/Sfx/PlaySfx.h"
#include "Core/Views/LinkedView.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Vfx::Presentation {

// A sound that follows an effect for as long as its entity lives.
class SfxPlayingView final : public Game::View::View, public Game::View::IDeactivateAsyncView {
public:
    String sound;

    void Activate() override { _sfxId = CreatePlaySfx(contexts().sfx, sound, Handle<SceneObject>(&Object())); }
    Async<> DeactivateAsync() override {
        Stop(contexts().sfx, _sfxId);
        return Application::Get().NextFrame();
    }

private:
    SFX::Context::SfxEntityId _sfxId;
};
DESCRIBED(SfxPlayingView)
DESCRIBE(SfxPlayingView, BASE(Component) FIELDS(sound))

} // namespace Kvd::Features::Gameplay::Vfx::Presentation
