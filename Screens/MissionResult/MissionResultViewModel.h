#pragma once
#include "Rules/Runs/GameResult.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Features::Gameplay::MissionResult::Presentation {

struct MissionOutcome {
    Ref<RegionRef> region;
    GameResultStatus status{};
    int32_t roomsPassed = 0;
    bool isBestRun = false;
    int64_t startingXP = 0;
};

// Call it once the result is applied: it shows the goals as they then stand, and what was really given.
struct ShowMissionResultScreen : std::function<Async<>(MissionOutcome outcome, CancellationToken token)> {
    using function::function;
};

// One goal of the played region.
struct MissionResultConditionViewModel final {
    LocalizedStringId name;
    bool isFinished = false;
};
DESCRIBED(MissionResultConditionViewModel)

// How a run ended: first how far the player came, then what he got.
class MissionResultViewModel final : public Ibo::UI::RootDialog<>, public Ibo::UI::ICustomBackButtonHandler {
public:
    enum class Page : int32_t { RegionProgress, Rewards };

    MissionResultViewModel(MissionOutcome outcome, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }
    bool OnBackButtonPressed() override {
        TapToContinue();
        return true;
    }

    // Turns the page, and closes the screen after the last.
    void TapToContinue();

    float progress() const { return static_cast<float>(roomsPassed) / static_cast<float>(roomsTotal); }
    bool isLevelUp() const { return newLevel > oldLevel; }

    Page page = Page::RegionProgress;
    bool win = false, isBestRun = false;
    LocalizedStringId caption, regionText;
    int32_t roomsPassed = 0, roomsTotal = 1;
    int32_t oldLevel = 0, newLevel = 0; // from 1
    float levelProgress = 0;
    List<std::shared_ptr<MissionResultConditionViewModel>> conditions;
    List<std::shared_ptr<InventoryItemCountPairViewModel>> rewards;
};
DESCRIBED(MissionResultViewModel)
DESCRIBED(MissionResultViewModel::Page)

} // namespace Kvd::Features::Gameplay::MissionResult::Presentation

using Kvd::Features::Gameplay::MissionResult::Presentation::ShowMissionResultScreen;
