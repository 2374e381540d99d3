#include "Hud/Dialogs/StageCaptionViewModel.h"

#include "Text/Format.h"
#include "Types/Describe.h"
#include "UiExt/ReadingTime.h"

namespace Gameplay {

DESCRIBE(StageCaptionViewModel, INTERFACES(Kvd::Ibo::UI::IRootDialogNoRxViewModel,
                                    Kvd::Ibo::UI::ICustomBackButtonHandler) PROPERTIES(caption, text, isWarning))
DESCRIBE(StageIntroViewModel, BASE(StageCaptionViewModel))
DESCRIBE(StageClearedViewModel, BASE(StageCaptionViewModel))
DESCRIBE(FloorClearedViewModel, BASE(StageCaptionViewModel))
DESCRIBE(OutOfAmmoDialogViewModel, BASE(StageCaptionViewModel))

double StageCaptionViewModel::GetDuration() const {
    constexpr float shortest = 1.8f, fadeIn = 0.2f; // seconds
    return std::max(shortest, fadeIn + Kvd::UiExt::ReadingTime(caption + " " + text));
}

static String CaptionText(const ILocalization& localization, const String& id) {
    return localization.GetStringSafe(LocalizedStringId(id));
}

std::shared_ptr<StageIntroViewModel> StageIntroViewModelFactory::CreateCommon(
    int32_t stage, int32_t totalStages) const {
    return std::make_shared<StageIntroViewModel>(
        CaptionText(localization, common.stageIntroCommonCaption), Format("{0}/{1}", stage, totalStages));
}

std::shared_ptr<StageIntroViewModel> StageIntroViewModelFactory::CreateBoss() const {
    return std::make_shared<StageIntroViewModel>(CaptionText(localization, common.stageIntroBossCaption),
        CaptionText(localization, common.stageIntroBossText), true);
}

std::shared_ptr<StageIntroViewModel> StageIntroViewModelFactory::CreateHordeEvent() const {
    return std::make_shared<StageIntroViewModel>(CaptionText(localization, common.stageIntroHordeEventCaption),
        CaptionText(localization, common.stageIntroHordeEventText));
}

StageClearedViewModel::StageClearedViewModel(const ILocalization& localization)
    : StageCaptionViewModel(CaptionText(localization, "LID_STAGE_CLEARED"), "") {}

FloorClearedViewModel::FloorClearedViewModel(const ILocalization& localization, const String& floorName)
    : StageCaptionViewModel(CaptionText(localization, "LID_FLOOR_CLEARED"), floorName) {}

OutOfAmmoDialogViewModel::OutOfAmmoDialogViewModel(const ILocalization& localization, std::function<bool()> isOutOfAmmo)
    : StageCaptionViewModel(
          CaptionText(localization, "LID_OUT_OF_AMMO"), CaptionText(localization, "LID_OUT_OF_AMMO_HINT"), true),
      _isOutOfAmmo(std::move(isOutOfAmmo)) {}

} // namespace Gameplay
