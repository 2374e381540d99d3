#pragma once
#include "Core/Forward.h"

namespace Gameplay {

// What a run keeps from room to room.
struct RunDataManager {
    Ref<RoomRef> room; // the current one

    Ref<MasteryProgressionRef> masteryProgression;
    int64_t totalMastery = 0;
    // That these points have earned.
    int32_t MasteryLevel() const;

    // Counts one more use of the modifier in this run; false when it has had that many.
    bool HandleModifierUsage(Ref<ModifierRef> modifier, int32_t limit);

    // What modifiers remember.
    float GetModifierData(const String& name, float defaultValue) const;
    void SetModifierData(String name, float value) { _modifierData.Set(std::move(name), value); }

    int32_t armorPoints() const { return _armorPoints; }
    // They stay between 0 and the cap.
    void ChangeArmorPoints(int32_t amount, std::optional<int32_t> cap = {});

    int64_t bonusCurrency() const { return _bonusCurrency; }
    void GiveBonusCurrency(int64_t amount) { _bonusCurrency += amount; }

    // In order of choice.
    const List<Ref<AbilityLevelRef>>& ChosenAbilitiesLevels() const { return _abilities; }
    // Takes the place of the ability's last level and returns that one, or none. To leave a level out is an error.
    Ref<AbilityLevelRef> ReplaceAbilityLevel(Ref<AbilityLevelRef> level);

private:
    Map<Ref<ModifierRef>, int32_t> _modifiersUsage;
    Map<String, float> _modifierData;
    int32_t _armorPoints = 0;
    int64_t _bonusCurrency = 0;
    List<Ref<AbilityLevelRef>> _abilities;
};

} // namespace Gameplay
