#include "Core/Components/Entities.h"
#include "Core/Components/Sfx.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Views/LinkedView.h"
#include "Scene/Application.h"
#include "SoundManager/ISoundManager.h"
#include "Types/Describe.h"

namespace Kvd::Features::Gameplay::Vfx::Presentation {

// A sound that follows an effect. One that loops ends with the effect's entity, and any other plays to its end: the
// entity of an effect that flashes up once is deleted in the frame in which it appears.
class SfxPlayingView final : public Game::View::View, public Game::View::IDeactivateAsyncView {
public:
    String sound;

    void Activate() override { _sfxId = CreatePlaySfx(contexts().sfx, sound, Handle<SceneObject>(&Object())); }
    Async<> DeactivateAsync() override {
        const SfxEntity playing = contexts().sfx.Find<EntityIdComponent>(_sfxId.id);
        if (!playing.Has<SfxInstanceComponent>() || playing.Get<SfxInstanceComponent>().instance->loop())
            Stop(contexts().sfx, _sfxId);
        return Application::Get().NextFrame();
    }

private:
    SFX::Context::SfxEntityId _sfxId;
};
DESCRIBED(SfxPlayingView)
DESCRIBE(SfxPlayingView, BASE(Component) FIELDS(sound))

} // namespace Kvd::Features::Gameplay::Vfx::Presentation
