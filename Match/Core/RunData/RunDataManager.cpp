#include "Core/RunData/RunDataManager.h"

#include "Records/Abilities.h"
#include "Records/Units.h"
#include "Text/Format.h"

namespace Gameplay {

int32_t RunDataManager::MasteryLevel() const {
    if (!masteryProgression) return 0;
    const auto& levels = masteryProgression->masteryLevels;
    const auto isMissing = [&](Ref<MasteryLevelRef> level) { return level->requiredPoints > totalMastery; };
    return std::ranges::find_if(levels, isMissing) - levels.begin();
}

bool RunDataManager::HandleModifierUsage(Ref<ModifierRef> modifier, int32_t limit) {
    int32_t& count = _modifiersUsage.GetOrAdd(modifier);
    if (count >= limit) return false;
    count++;
    return true;
}

float RunDataManager::GetModifierData(const String& name, float defaultValue) const {
    const float* value = _modifierData.Find(name);
    return value ? *value : defaultValue;
}

void RunDataManager::ChangeArmorPoints(int32_t amount, std::optional<int32_t> cap) {
    const int64_t points = std::max<int64_t>(0, int64_t{_armorPoints} + amount);
    _armorPoints = std::min<int64_t>(points, cap.value_or(std::numeric_limits<int32_t>::max()));
}

Ref<AbilityLevelRef> RunDataManager::ReplaceAbilityLevel(Ref<AbilityLevelRef> level) {
    const auto last = std::ranges::find(_abilities, level->ability, &AbilityLevelRef::ability);
    const Ref<AbilityLevelRef> replaced = last == _abilities.end() ? nullptr : *last;
    if (level->order != (replaced ? replaced->order + 1 : 1))
        throw InvalidOperationException(Format("{0} doesn't follow the last level of its ability.", level->id));
    _abilities.Remove(replaced);
    _abilities.Add(level);
    return replaced;
}

} // namespace Gameplay
