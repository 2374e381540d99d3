#include "Combat/Buffs/BuffSystem.h"
#include "Core/Characters.h"
#include "Core/Components/CharacterBuffs.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Events.h"
#include "Core/Components/Singleton.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/Sfx/PlaySfx.h"
#include "Records/Modifiers.h"
#include "Types/Numbers.h"

// Armour of the run, which stays when the buffs are gone.
namespace Gameplay::ECS::Systems {

namespace {

struct ArmorPointsChangeBuffSystem final : BuffSystem<ArmorPointsBuffComponent> {
    using BuffSystem::BuffSystem;

    void Begin(ModifiersEntity entity, const ArmorPointsBuffComponent& buff) override {
        RunDataManager& run = *_contexts.singleton.uniqueEntity().Get<RunDataComponent>().runData;
        const int32_t before = run.armorPoints;
        run.ChangeArmorPoints(buff.amount);
        if (run.armorPoints != before)
            CreatePlaySfx(
                _contexts.sfx, entity.Get<BuffComponent>().modifierRef->sfxName.id, GetPosition(Owner(entity)));
    }
};
const MatchSystem<ArmorPointsChangeBuffSystem> armorPointsChangeBuffSystem;

// The kills that were counted last from room to room.
class ArmorPointsChangeByKillsBuffSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        if (_buffs.IsEmpty()) return;
        RunDataManager& run = *_contexts.singleton.uniqueEntity().Get<RunDataComponent>().runData;
        for (const ModifiersEntity entity : _buffs) {
            auto& buff = entity.Get<ArmorPointsByKillsBuffComponent>();
            if (std::exchange(entity.Get<BuffComponent>().justAdded, false))
                buff.killAmount = ToIntegerLimited<int32_t>(run.GetModifierData(DataKey, 0));
            const int32_t before = buff.killAmount;
            if (run.armorPoints < buff.amountCap)
                CountKills(run, buff, entity.Get<BuffComponent>().sourceEntityCharacterId);
            else
                buff.killAmount = 0;
            if (buff.killAmount != before) run.SetModifierData(DataKey, buff.killAmount);
        }
    }

private:
    static constexpr const char* DataKey = "ArmorPointsKillsCount";

    void CountKills(RunDataManager& run, ArmorPointsByKillsBuffComponent& buff, EntityId ownerId) const {
        for (const EventsEntity event : _kills) {
            if (event.Get<KillEventComponent>().invokerId != ownerId) continue;
            if (buff.killRequiredAmount > 0) buff.killAmount++;
            if (buff.killAmount < buff.killRequiredAmount) continue;
            run.ChangeArmorPoints(buff.amount, buff.amountCap);
            if (run.armorPoints < buff.amountCap) buff.killAmount -= buff.killRequiredAmount;
        }
    }

    const ModifiersGroup _buffs = _contexts.modifiers.GetGroup<AllOf<ArmorPointsByKillsBuffComponent, BuffComponent>>();
    const EventsGroup _kills = _contexts.events.GetGroup<AllOf<KillEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<ArmorPointsChangeByKillsBuffSystem> armorPointsChangeByKillsBuffSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
