#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/Singleton.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Of the bots that come from now on.
struct BotSizeScaleBuffSystem final : ReactiveSystem<ModifiersContext> {
    explicit BotSizeScaleBuffSystem(Contexts& contexts)
        : BotSizeScaleBuffSystem(contexts, contexts.modifiers.GetGroup<AllOf<BotSizeScaleBuffComponent>>()) {}

    bool Filter(ModifiersEntity) override { return true; } // also when the last one has gone
    void React(const std::vector<ModifiersEntity>&) override {
        float& scale = _contexts.singleton.uniqueEntity().Get<MiscParamsComponent>().botSizeScale;
        scale = 1;
        for (const ModifiersEntity buff : _buffs) scale *= buff.Get<BotSizeScaleBuffComponent>().scaleCoef;
    }

private:
    BotSizeScaleBuffSystem(Contexts& contexts, const ModifiersGroup& buffs)
        : ReactiveSystem({buffs.AddedOrRemoved()}), _contexts(contexts), _buffs(buffs) {}

    Contexts& _contexts;
    const ModifiersGroup _buffs;
};
const MatchSystem<BotSizeScaleBuffSystem> botSizeScaleBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
