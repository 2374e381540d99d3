#include "Core/Components/Entities.h"
#include "Core/Components/Sfx.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"
#include "Diagnostics/Log.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::Features::Gameplay::SFX::Systems {

namespace {

// Loads the sounds that are asked for, and starts them. During a purchase all remain silent for good.
class SfxPlaySystem final : public ReactiveSystem<SfxContext> {
public:
    explicit SfxPlaySystem(Contexts& contexts)
        : ReactiveSystem({contexts.sfx.GetGroup<AllOf<SfxSoundIdComponent>>().Added()}), _contexts(contexts) {}

    void TearDown() override { _loading.Cancel(); }

private:
    void React(const std::vector<SfxEntity>& entities) override {
        if (_contexts.singleton.uniqueEntity().Has<PurchaseInProgressComponent>()) return;
        const auto& sounds = _contexts.sfx.Get<SfxServiceLocatorComponent>().soundManager;
        if (!sounds) return; // a silent match
        for (const SfxEntity entity : entities) Play(sounds, entity, _loading.Token()).Detach();
    }

    static Async<> Play(std::shared_ptr<ISoundManager> sounds, SfxEntity entity, CancellationToken token) {
        const String id = entity.Get<SfxSoundIdComponent>().id;
        const auto instance = co_await sounds->GetEffectInstanceAsync(id, token);
        if (token.IsCancellationRequested() || !entity) co_return;
        if (!instance) {
            LOG_AS(SfxPlaySystem, Error, "Sfx could not load sfx with {0}", id);
            co_return;
        }
        if (entity.Has<PositionComponent>()) instance->position(entity.Get<PositionComponent>().position);
        if (entity.Has<SfxClipIndexComponent>())
            instance->Play(entity.Get<SfxClipIndexComponent>().index);
        else
            instance->Play();
        entity.Add<SfxInstanceComponent>(instance);
    }

    Contexts& _contexts;
    CancellationSource _loading;
};
const MatchSystem<SfxPlaySystem> sfxPlaySystem;

} // namespace

} // namespace Kvd::Features::Gameplay::SFX::Systems
