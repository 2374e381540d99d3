#include "Core/Components/Bots.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/GameplayGeometry.h"
#include "Core/Views/ShieldAssetsProvider.h"
#include "Hud/Feedback/BossHUD.h"
#include "Hud/Feedback/DamageLabelsView.h"
#include "Hud/Feedback/HitEffects.h"
#include "Hud/HudSystem.h"
#include "Records/Projectiles.h"
#include "Types/Random.h"
#include "Types/Rotations.h"

// Shows damage that is dealt and taken, and the state of bosses.
namespace Gameplay::ECS::Systems {

namespace {

struct HitFeedbackSystem : HudSystem {
    using HudSystem::HudSystem;

    static bool IsHarmless(EventsEntity hit) {
        const ApplyDamageResult& result = hit.Get<AppliedDamageComponent>().damageResult;
        return result.isFriendlyFire && result.damage == 0 && result.elementalDamage == 0;
    }

    const EventsGroup _hits = Events<DamageEventComponent, AppliedDamageComponent, HitDescriptorComponent>();
};

struct UpdateDamageLabelsSystem final : HitFeedbackSystem {
    using HitFeedbackSystem::HitFeedbackSystem;

    void Update(HUDEntity hud, GameEntity player) override {
        bool hasAnnounced = false;
        for (const EventsEntity hit : _hits) {
            const GameEntity target = Find(hit.Get<DamageEventComponent>().targetId);
            if (IsHarmless(hit) || !target || target == player) continue;
            const ApplyDamageResult& result = hit.Get<AppliedDamageComponent>().damageResult;
            hud.Get<GameplayDamageLabelsComponent>().view->SetDamage(
                result.damage, hit.Get<HitDescriptorComponent>().hitDescriptor.hitPosition, result.isCritical);
            const bool isInstantKill = hit.Has<InstantKillComponent>();
            if (!isInstantKill && (hasAnnounced || !result.isCritical)) continue;
            hasAnnounced = true;
            const LocalizedStringId word(isInstantKill ? Common().damageInstantKillText : Common().damageCriticalText);
            hud.Get<DamageTypeLabelComponent>().label->SetText(ChooseWord(Localize(word)));
        }
    }

private:
    // A text may offer several words, separated by "|". None comes twice in a row.
    String ChooseWord(const String& text) {
        const List<String> words = text.Split("|");
        if (words.Count() > 1) _lastWord = (_lastWord + Random::Range(1, words.Count())) % words.Count();
        return words[words.Count() > 1 ? _lastWord : 0];
    }

    int32_t _lastWord = 0;
};
const MatchSystem<UpdateDamageLabelsSystem> updateDamageLabelsSystem;

struct UpdateShieldDamageLabelsSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity) override {
        for (const EventsEntity event : _changes) {
            const auto& change = event.Get<ElementalShieldChangedEventComponent>();
            const GameEntity target = Find(change.targetId);
            if (change.amount <= 0 || !target.Has<ElementalShieldComponent>()) continue;
            const auto shields = _contexts.singleton.services().Resolve<ShieldAssetsProvider>();
            const Color color = shields->GetUIAssets(target.Get<ElementalShieldComponent>().damageTagRef).color;
            hud.Get<GameplayDamageLabelsComponent>().view->SetShieldDamage(color, change.amount, change.hitPoint);
        }
    }

    const EventsGroup _changes = Events<ElementalShieldChangedEventComponent>();
};
const MatchSystem<UpdateShieldDamageLabelsSystem> updateShieldDamageLabelsSystem;

struct UpdateHitIndicatorsSystem final : HitFeedbackSystem {
    using HitFeedbackSystem::HitFeedbackSystem;

    void Update(HUDEntity hud, GameEntity player) override {
        for (const EventsEntity hit : _hits) {
            const auto& damage = hit.Get<DamageEventComponent>();
            if (damage.targetId != IdOf(player) || IsHarmless(hit)) continue;
            if (const auto zone = damage.damageSourceRef.As<DamageZoneRef>()) {
                hud.Get<BottomHitEffectComponent>().view->Play(zone->bottomVfxId);
                continue;
            }
            const GameEntity attacker = Find(damage.invokerData.entityId);
            const Vector3 source =
                attacker ? GetPosition(attacker) : hit.Get<HitDescriptorComponent>().hitDescriptor.invokerPosition;
            const Vector3 forward = ForwardOf(player.Get<TransformComponent>().transform->transform);
            const Vector3 direction = source - GetPosition(player);
            const float angle = std::copysign(AngleBetween(forward, direction), Cross(forward, direction).y);
            hud.Get<HitsIndicatorViewComponent>().view->SetLastEnemyFireAngle(damage.invokerData.entityId, angle);
        }
    }
};
const MatchSystem<UpdateHitIndicatorsSystem> updateHitIndicatorsSystem;

// Gives each boss a bar, and feeds it.
struct UpdateOverheadDisplaysSystem final : HudSystem {
    using HudSystem::HudSystem;
    using Bar = BossHpElementsComponent::ElementData;

    void Update(HUDEntity hud, GameEntity) override {
        auto& bars = hud.Get<BossHpElementsComponent>();
        for (const GameEntity boss : _bosses)
            if (_known.Add(IdOf(boss))) Assign(bars, boss);
        for (const Bar& bar : bars.elementsData) {
            HUD::BossHUDContainer& element = *bars.bossHUDContainers[bar.containerIndex]->bossContainers[bar.index];
            if (const GameEntity boss = Find(bar.bossCharacterId)) element.bars->Draw(_contexts, boss);
            if (IsOfTheDead(bar)) element.AdvanceFall(HUD::FrameTime());
        }
    }

private:
    bool IsOfTheDead(const Bar& bar) const {
        const GameEntity holder = Find(bar.bossCharacterId);
        return !holder || holder.Has<DeadComponent>();
    }

    // Returns the group of the parent; a boss without one takes a free group, or the first whose bosses are all dead.
    int32_t FindGroup(const BossHpElementsComponent& bars, EntityId parent) const {
        const auto& groups = bars.bossHUDContainers;
        const auto group = std::ranges::find(groups, parent, [](const auto& it) { return it->parentBossCharacterId; });
        if (group != groups.end()) return static_cast<int32_t>(group - groups.begin());
        for (int32_t i = 0; i < groups.Count() && parent == EntityId(); i++)
            if (std::ranges::all_of(
                    bars.elementsData, [&](const Bar& bar) { return bar.containerIndex != i || IsOfTheDead(bar); }))
                return i;
        return -1;
    }

    void Assign(BossHpElementsComponent& bars, GameEntity boss) const {
        const bool isChild = boss.Has<ParentBossCharacterComponent>();
        const EntityId parent = isChild ? boss.Get<ParentBossCharacterComponent>().parentEntityCharacterId : EntityId();
        const int32_t i = FindGroup(bars, parent);
        if (i < 0) return;
        BossHUDContainers& group = *bars.bossHUDContainers[i];
        if (!isChild) {
            group.parentBossCharacterId = IdOf(boss);
            for (const auto& element : group.bossContainers) element->Object().activeSelf(false);
        }
        // Children take the place of their parent and of the dead, from the last bar to the first.
        bars.elementsData.RemoveIf([&](const Bar& bar) {
            return bar.containerIndex == i && (bar.bossCharacterId == parent || IsOfTheDead(bar));
        });
        for (int32_t slot = isChild ? group.bossContainers.Count() - 1 : 0; slot >= 0; slot--) {
            if (std::ranges::any_of(
                    bars.elementsData, [&](const Bar& bar) { return bar.containerIndex == i && bar.index == slot; }))
                continue;
            bars.elementsData.Add({IdOf(boss), i, slot});
            return Show(*group.bossContainers[slot], *boss.Get<BotComponent>().config);
        }
    }

    void Show(HUD::BossHUDContainer& element, const PveBotConfiguration& config) const {
        String affixes = "";
        for (const String& affix : config.affixNames())
            affixes = affixes + (affixes.IsNullOrEmpty() ? "" : " · ") + Localize(LocalizedStringId(affix));
        element.label->text(Localize(config.displayName()));
        element.affixLabel->text(affixes);
        element.Reset();
        element.Object().activeSelf(true);
    }

    const GameGroup _bosses =
        _contexts.game.GetGroup<AllOf<BossCharacterComponent, BotComponent, HealthComponent>, NoneOf<DeadComponent>>();
    Set<EntityId> _known;
};
const MatchSystem<UpdateOverheadDisplaysSystem> updateOverheadDisplaysSystem;

struct UpdateEnragedHUDSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity) override {
        EnragedPlateView& plate = *hud.Get<EnragedPlateComponent>().view;
        if (!_stops.IsEmpty()) plate.Hide();
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        if (!match.Has<BossEnrageSchedulerComponent>()) return;
        if (!_starts.IsEmpty()) plate.Show(Localize(LocalizedStringId(Common().locStringEnraged)), true);
        if (!_detonations.IsEmpty()) plate.Show(Localize(LocalizedStringId(Common().locStringDetonation)), false);
        if (const auto& schedule = match.Get<BossEnrageSchedulerComponent>(); !schedule.isTimerStopped)
            hud.Get<EnragedTimerComponent>().view->UpdateData(
                ToIntegerLimited<int32_t>(std::ceil(schedule.bossEnrageTimerSec)));
    }

    const EventsGroup _starts = Events<EnrageTimerStartedEventComponent>(),
                      _stops = Events<EnrageTimerStoppedEventComponent>();
    const EventsGroup _detonations = Events<EnrageDetonationStartedEventComponent>();
};
const MatchSystem<UpdateEnragedHUDSystem> updateEnragedHUDSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
