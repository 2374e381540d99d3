#include "Combat/Buffs/Filters.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Events.h"
#include "Modifiers/Triggers/TriggerSystem.h"

// Triggers that hold for a while after something has happened.
namespace Gameplay::ECS::Systems {

namespace {

// After the master has done something.
template<class Trigger, class Event> class ActionTriggerSystem : public TriggerSystem<Trigger> {
public:
    using TriggerSystem<Trigger>::TriggerSystem;

protected:
    virtual bool Fits(const Trigger& trigger, const Event& event, EntityId masterId) const = 0;

    bool HasHappened(ModifiersEntity modifier, GameEntity master) const {
        const EntityId masterId = master.Get<EntityIdComponent>().id;
        return _events.Any(
            [&](EventsEntity event) { return Fits(modifier.Get<Trigger>(), event.template Get<Event>(), masterId); });
    }

private:
    bool CheckCondition(ModifiersEntity modifier, GameEntity master) override {
        auto& trigger = modifier.Get<Trigger>();
        if (HasHappened(modifier, master)) return HandleTriggerStart(trigger);
        return trigger.started && HandleStartedTrigger(trigger, this->DeltaTime());
    }

    const EventsGroup _events = this->_contexts.events.template GetGroup<AllOf<Event>, NoneOf<InactiveComponent>>();
};

struct ReloadingStartTriggerSystem final : ActionTriggerSystem<ReloadingStartTriggerComponent, ReloadEventComponent> {
    using ActionTriggerSystem::ActionTriggerSystem;

    bool Fits(const ReloadingStartTriggerComponent&, const ReloadEventComponent& event, EntityId masterId) const final {
        return !event.reloadWasCanceled && event.entityCharacterId == masterId;
    }
};
const MatchSystem<ReloadingStartTriggerSystem> reloadingStartTriggerSystem;

struct KatanaSkillStrikeTriggerSystem final
    : ActionTriggerSystem<KatanaSkillStrikeTriggerComponent, KatanaSkillStrikeEventComponent> {
    using ActionTriggerSystem::ActionTriggerSystem;

    bool Fits(const KatanaSkillStrikeTriggerComponent&, const KatanaSkillStrikeEventComponent& event,
        EntityId masterId) const final {
        return event.characterId == masterId;
    }
};
const MatchSystem<KatanaSkillStrikeTriggerSystem> katanaSkillStrikeTriggerSystem;

template<class Trigger, class Event> struct SkillTriggerSystem : ActionTriggerSystem<Trigger, Event> {
    using ActionTriggerSystem<Trigger, Event>::ActionTriggerSystem;

    bool Fits(const Trigger& trigger, const Event& event, EntityId masterId) const final {
        return event.entityCharacterId == masterId && IsEntityFit(trigger.skillRefs, event.skillRef);
    }
};
struct SkillStartTriggerSystem final : SkillTriggerSystem<SkillStartTriggerComponent, StartSkillEventComponent> {
    using SkillTriggerSystem::SkillTriggerSystem;
};
const MatchSystem<SkillStartTriggerSystem> skillStartTriggerSystem;
struct SkillEndTriggerSystem final : SkillTriggerSystem<SkillEndTriggerComponent, EndSkillEventComponent> {
    using SkillTriggerSystem::SkillTriggerSystem;
};
const MatchSystem<SkillEndTriggerSystem> skillEndTriggerSystem;

// Another level while it holds doesn't make it longer.
struct LevelUpTriggerSystem final : ActionTriggerSystem<LevelUpTriggerComponent, LevelUpEventComponent> {
    using ActionTriggerSystem::ActionTriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity master) override {
        auto& trigger = modifier.Get<LevelUpTriggerComponent>();
        if (trigger.started) return HandleStartedTrigger(trigger, DeltaTime());
        return HasHappened(modifier, master) && HandleTriggerStart(trigger);
    }
    bool Fits(const LevelUpTriggerComponent&, const LevelUpEventComponent& event, EntityId masterId) const final {
        return event.entityCharacterId == masterId;
    }
};
const MatchSystem<LevelUpTriggerSystem> levelUpTriggerSystem;

// After damage or a death. The buff also gets the character who suffered it, and the place.
template<class Trigger, class Event> class DamageTriggerSystem : public TriggerSystem<Trigger> {
public:
    DamageTriggerSystem(Contexts& contexts, EventsGroup events)
        : TriggerSystem<Trigger>(contexts), _events(std::move(events)) {}

protected:
    virtual bool Fits(const Trigger& trigger, EventsEntity event, EntityId masterId) const = 0;
    // Whether an event that fits makes the trigger fire.
    virtual bool Counts(Trigger&) const { return true; }

private:
    bool CheckCondition(ModifiersEntity modifier, GameEntity master) override {
        auto& trigger = modifier.Get<Trigger>();
        const EntityId masterId = master.Get<EntityIdComponent>().id;
        return CheckTimeCondition(trigger, this->DeltaTime(), [&] {
            return _events.Any([&](EventsEntity event) { return Fits(trigger, event, masterId) && Counts(trigger); });
        });
    }
    List<ParticipantData> ProvideParticipants(ModifiersEntity modifier, GameEntity master) override {
        List<ParticipantData> participants;
        for (const EventsEntity event : _events)
            if (Fits(modifier.Get<Trigger>(), event, master.Get<EntityIdComponent>().id))
                participants.Emplace(event.Get<Event>().targetId,
                    event.Has<HitDescriptorComponent>() ? event.Get<HitDescriptorComponent>().hitDescriptor.hitPosition
                                                        : Vector3());
        return participants;
    }

    const EventsGroup _events;
};

struct KillTriggerSystem final : DamageTriggerSystem<KillTriggerComponent, KillEventComponent> {
    explicit KillTriggerSystem(Contexts& contexts)
        : DamageTriggerSystem(
              contexts, contexts.events.GetGroup<AllOf<KillEventComponent>, NoneOf<InactiveComponent>>()) {}

    bool Fits(const KillTriggerComponent& trigger, EventsEntity event, EntityId masterId) const override {
        const auto& kill = event.Get<KillEventComponent>();
        return kill.invokerId == masterId && IsDamageSourceTypeFit(trigger.damageTags, kill.damageTags) &&
               IsTypeFit(trigger.hitEffectType, kill.hitEffectType) &&
               IsEntityFit(trigger.damageSourceRefs, kill.damageSourceRef);
    }
    bool Counts(KillTriggerComponent& trigger) const override {
        if (trigger.killRequiredAmount > 0) trigger.killAmount++;
        if (trigger.killAmount < trigger.killRequiredAmount) return false;
        trigger.killAmount -= trigger.killRequiredAmount;
        return true;
    }
    // The victims of a bullet that passes through them fall one pass after the other.
    bool FiresAnew(ModifiersEntity modifier) const override {
        return modifier.Get<KillTriggerComponent>().duration <= 0;
    }
    float GetTriggerProgress(ModifiersEntity modifier) override {
        return GetCooldownProgress(modifier.Get<KillTriggerComponent>());
    }
};
const MatchSystem<KillTriggerSystem> killTriggerSystem;

struct DamageDealtTriggerSystem final : DamageTriggerSystem<DamageDealtTriggerComponent, DamageEventComponent> {
    explicit DamageDealtTriggerSystem(Contexts& contexts)
        : DamageTriggerSystem(contexts,
              contexts.events
                  .GetGroup<AllOf<DamageEventComponent, HitDescriptorComponent>, NoneOf<InactiveComponent>>()) {}

    bool Fits(const DamageDealtTriggerComponent& trigger, EventsEntity event, EntityId masterId) const override {
        const auto& damage = event.Get<DamageEventComponent>();
        return damage.invokerData.entityId == masterId &&
               IsDamageSourceTypeFit(trigger.damageTags, damage.damageTags) &&
               IsTypeFit(trigger.hitEffectType, event.Get<HitDescriptorComponent>().hitDescriptor.type) &&
               IsEntityFit(trigger.damageSourceRefs, damage.damageSourceRef);
    }
    float GetTriggerProgress(ModifiersEntity modifier) override {
        return GetCooldownProgress(modifier.Get<DamageDealtTriggerComponent>());
    }
};
const MatchSystem<DamageDealtTriggerSystem> damageDealtTriggerSystem;

struct DamageReceivedTriggerSystem final : DamageTriggerSystem<DamageReceivedTriggerComponent, DamageEventComponent> {
    explicit DamageReceivedTriggerSystem(Contexts& contexts)
        : DamageTriggerSystem(
              contexts, contexts.events.GetGroup<AllOf<DamageEventComponent, AppliedDamageComponent>>()) {}

    bool Fits(const DamageReceivedTriggerComponent& trigger, EventsEntity event, EntityId masterId) const override {
        const auto& damage = event.Get<DamageEventComponent>();
        return damage.targetId == masterId && IsDamageSourceTypeFit(trigger.damageTags, damage.damageTags) &&
               event.Get<AppliedDamageComponent>().damageResult.damage >= trigger.minDamageAmount;
    }
};
const MatchSystem<DamageReceivedTriggerSystem> damageReceivedTriggerSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
