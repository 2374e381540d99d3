/*
 * Brings the HUD up to date with the state of the match through three systems. The first copies
 * health, mastery, abilities and skills to their views and starts screen effects; it remembers the
 * health, mastery and ability count it last showed, to skip needless redraws. The other two react
 * to events: one shows or hides the minimap and overhead bars, the other plays the dash effects.
 */
#include "Combat/Skills/Skills.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Player.h"
#include "Core/Components/RoomEvents.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/Views/IFirstPersonView.h"
#include "Hud/Elements/HUDMain.h"
#include "Hud/Feedback/HitEffects.h"
#include "Hud/HudSystem.h"
#include "Hud/Map/MinimapView.h"
#include "Records/Skills.h"

namespace Gameplay::ECS::Systems {

namespace {

// Feeds health, mastery, abilities, skills and screen effects.
struct UpdateHUDSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity player) override {
        // Health goes first because death must still empty the bar and the label; the rest is
        // skipped for a dead player.
        UpdateHealth(hud.Get<HpElementsComponent>(), player);
        if (player.Has<DeadComponent>()) return;
        UpdateRunData(hud);
        HUDVFXView& effects = *hud.Get<HUDVFXViewComponent>().view;
        PlayEffects<HealEventComponent>(effects, IdOf(player));
        PlayEffects<HUDVfxEventComponent>(effects, IdOf(player));
        effects.HandlePassiveBuffVfxs(_passiveEffects);
        UpdateSkills(hud.Get<SkillButtonsComponent>().skillButtons);
    }

private:
    // A started point counts, but not the rounding error of a modifier: 60% of 200 is 120.00001.
    static int32_t WholePoints(float health) { return ToIntegerLimited<int32_t>(std::ceil(health - 0.001f)); }

    void UpdateHealth(HpElementsComponent& shown, GameEntity player) {
        const auto& health = player.Get<HealthComponent>();
        const bool isDead = player.Has<DeadComponent>();
        // A living player has at least 0, so -1 makes death count as a change even when 0 was
        // shown before. With 0.4 health left the label says 1.
        const int32_t hp = isDead ? -1 : std::max(0, WholePoints(health.health)); // the dead have no number
        // At least 1, so the fraction below can't divide by zero.
        const int32_t maximum = std::max(1, WholePoints(health.maxHealth));
        if (shown.value == hp && _shownMaximum == maximum) return;
        shown.value = hp;
        _shownMaximum = maximum;
        shown.label->text(
            isDead ? String("") : Format(Localize(LocalizedStringId("LID_GAMEPLAY_HP_COUNTER")), hp, maximum));
        // Taken from the rounded numbers, so the bar agrees with the label: 30 of 120 fills a
        // quarter.
        const float fraction = isDead ? 0 : float(hp) / float(maximum);
        shown.slider->value(fraction);
        shown.hitBlood->HandleFillCoefChanged(fraction);
    }

    void UpdateRunData(HUDEntity hud) const {
        const RunDataManager& run = _contexts.singleton.runData();
        auto& mastery = hud.Get<MasteryElementsComponent>();
        // The exchange stores the new value and returns the old one, so the view is updated just
        // when they differ. The ability strip below does the same with its count.
        if (std::exchange(mastery.value, run.totalMastery) != run.totalMastery)
            static_cast<HUD::HUDMastery&>(*mastery.mastery).UpdateFromRunData(run);
        auto& strip = hud.Get<AbilitiesIconsComponent>();
        const auto& chosen = run.ChosenAbilitiesLevels();
        if (std::exchange(strip.AbilitiesCount, chosen.Count()) != chosen.Count())
            strip.AbilitiesIcons->SetAbilities(chosen);
    }

    // T is an event type with a targetId and a vfxType. Events aimed at others are passed over.
    template<class T> void PlayEffects(HUDVFXView& effects, EntityId playerId) const {
        for (const EventsEntity event : Events<T>())
            if (event.Get<T>().targetId == playerId) effects.Play(event.Get<T>().vfxType);
    }

    void UpdateSkills(const List<Handle<SkillButton>>& buttons) const {
        const auto& records = _contexts.singleton.options().skills;
        // Buttons and skill records are paired by index, so the shorter list sets the limit.
        for (int32_t i = 0; i < std::min(buttons.Count(), records.Count()); i++) {
            const GameEntity skill = FindSkill(_contexts.game, records[i]);
            // The button of a skill without charges keeps what it showed before.
            if (!skill.Has<ChargerComponent>()) continue;
            buttons[i]->ShowCharges(skill.Get<ChargerComponent>(), IsSkillAvailable(_contexts.game, records[i], false));
            const auto& activity = skill.Get<SkillProgressionComponent>();
            // The bar empties as the activity runs: 2 of 8 seconds passed gives 0.75. Clamping
            // covers an activity that has overrun, and a skill that isn't being handled gets 0.
            const bool isShown = records[i]->showActivityDuration && skill.Get<SkillComponent>().isHandling;
            buttons[i]->ShowActivity(
                isShown ? Clamp01(1 - activity.activityTimePassed / activity.activityDuration) : 0);
        }
    }

    const HUDGroup _passiveEffects = _contexts.hUD.GetGroup<AllOf<PassiveHUDVFXComponent>>();
    // Starts below the smallest maximum, 1, so the first update is sure to draw.
    int32_t _shownMaximum = 0;
};
const MatchSystem<UpdateHUDSystem> updateHUDSystem;

// Hides the minimap and the overhead bars while a buff asks for that.
struct HUDElementsVisibilitySystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity) override {
        for (const EventsEntity event : _changes) {
            const ElementType type = event.Get<ElementActivityChangeEventComponent>().elementType;
            const GameEntity counters = _contexts.game.GetUniqueEntity<ElementActivitiesComponent>();
            // The element shows while its count is below 1. If two requests have raised it to 2,
            // ending one leaves it hidden.
            const bool isActive = counters.Get<ElementActivitiesComponent>().elementActivities.GetOrAdd(type) < 1;
            if (type == ElementType::Minimap) SetActive(*hud.Get<MinimapViewComponent>().view, isActive);
            if (type == ElementType::OverheadDisplay)
                hud.Get<HudRootsComponent>().hudRoots->overheadRoot->activeSelf(isActive);
        }
    }

    const EventsGroup _changes = Events<ElementActivityChangeEventComponent>();
};
const MatchSystem<HUDElementsVisibilitySystem> hudElementsVisibilitySystem;

struct TriggerUpdateDashEffectSystem final : HudSystem {
    using HudSystem::HudSystem;

    void Update(HUDEntity hud, GameEntity player) override {
        // Several dash events in one update play the effect once.
        if (_dashes.IsEmpty()) return;
        hud.Get<DashEffectComponent>().view->Play();
        // The first-person view is optional; the HUD effect plays without it.
        if (player.Has<FirstPersonViewComponent>()) player.Get<FirstPersonViewComponent>().firstPersonView->Dash();
    }

    const EventsGroup _dashes = Events<StartDashEventComponent>();
};
const MatchSystem<TriggerUpdateDashEffectSystem> triggerUpdateDashEffectSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
