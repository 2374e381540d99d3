#include "Core/Components/Entities.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Vfx.h"
#include "Core/MatchSystem.h"
#include "Presentation/Vfx/BindEffectViewSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

using VfxPrefabComponent = Kvd::Features::Gameplay::Vfx::Components::PrefabComponent;

struct BindVfxViewSystem final : BindEffectViewSystem<VfxContext> {
    explicit BindVfxViewSystem(Contexts& contexts)
        : BindEffectViewSystem(contexts, contexts.vfx.GetGroup<AllOf<VfxPrefabComponent>>()) {}

    String FindPath(VfxEntity effect) override { return effect.Get<VfxPrefabComponent>().path; }
    // Otherwise its view would have deleted it.
    void OnNothingToShow(VfxEntity effect) override {
        if (effect.Has<Kvd::Features::Gameplay::Vfx::Components::AutoDeleteComponent>())
            effect.Set<ToDeleteComponent>(true);
    }
};
const MatchSystem<BindVfxViewSystem> bindVfxViewSystem;

struct BindShowVfxViewSystem final : BindEffectViewSystem<EventsContext> {
    explicit BindShowVfxViewSystem(Contexts& contexts)
        : BindEffectViewSystem(contexts, contexts.events.GetGroup<AllOf<ShowVfxEventComponent>>()) {}

    String FindPath(EventsEntity event) override { return event.Get<ShowVfxEventComponent>().prefabPath; }
};
const MatchSystem<BindShowVfxViewSystem> bindShowVfxViewSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
