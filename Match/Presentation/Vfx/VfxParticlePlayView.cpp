#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Views/LinkedView.h"
#include "Particles/ParticleSystem.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Gameplay::VFXs {

// Plays the effect of a ShowVfxEvent, at its place and in its size.
struct VfxParticlePlayView final : LinkedView<EventsEntity>, Kvd::Game::View::IDeactivateAsyncView {
    Handle<ParticleSystem> playableFx;
    float deactivatingDuration = 1; // seconds
    bool clearsOnStop = false;

    void Activate() override {
        if (entity().Has<ShowVfxEventComponent>()) {
            const auto& event = entity().Get<ShowVfxEventComponent>();
            Object().transform.position(event.position);
            Object().transform.localScale(Vector3{1, 1, 1} * (event.size > 0 ? event.size : 1));
        }
        playableFx->Play();
    }
    Async<> DeactivateAsync() override {
        co_await Application::Get().NextFrame(); // an event ends in the frame that shows it, before the first burst
        co_await Application::Get().NextFrame();
        if (!hasContexts()) co_return;
        playableFx->Stop();
        if (clearsOnStop) playableFx->Clear();
        co_await Application::Get().Delay(deactivatingDuration);
    }
};
DESCRIBED(VfxParticlePlayView)
DESCRIBE(VfxParticlePlayView, BASE(Component) FIELDS(playableFx, deactivatingDuration, clearsOnStop))

} // namespace Gameplay::VFXs
