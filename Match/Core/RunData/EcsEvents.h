#pragma once
#include "Core/Values.h"
#include "Records/Forward/Combat.h"

namespace Gameplay {

struct DamageStatsDescriptor;

enum class GameplayTutorialElementalStep : int32_t {
    EDGameplayTutorialStart,
    EDGameplayWaitComplete,
    EDGameplayDrop,
    EDGameplayPick,
    EDGameplayKill,
    EDGameplayTutorialFinish,
};

// The outcome of the dialog in which the player chooses abilities.
struct SelectAbilityDialogResult {
    List<Ref<AbilityLevelRef>> offered, selected;
    bool rerollUsed = false;
};

// The callbacks of one room. Each may be empty.
struct EcsEvents {
    std::function<void()> onLevelCleared;
    std::function<void(Vector3 position, bool isAlive)> onCharacterLocationHeartbeat;
    std::function<void(GameplayTutorialCommonStep finished, GameplayTutorialCommonStep started)>
        onTutorialCommonStepStarted;
    std::function<void(GameplayTutorialElementalStep step)> onGameplayTutorialElementalStepStarted;
    std::function<void(const SelectAbilityDialogResult& result)> onAbilityLevelSelected;
    std::function<void(const DamageStatsDescriptor& statistics)> onReportDamageStatistics;
    std::function<void()> onReviveUsed;
};

} // namespace Gameplay
