#pragma once
#include "Localization/Localization.h"
#include "Records/GameplayConfig.h"
#include "Scene/Application.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Gameplay {

// A caption over the fight. It pauses nothing, and closes by itself.
class StageCaptionViewModel : public Kvd::Ibo::UI::RootDialog<>, public Kvd::Ibo::UI::ICustomBackButtonHandler {
public:
    StageCaptionViewModel(String caption, String text, bool isWarning = false)
        : caption(std::move(caption)), text(std::move(text)), isWarning(isWarning) {}

    Kvd::Ibo::UI::DialogsStack dialogsStack() const override { return Kvd::Ibo::UI::DialogsStack::common; }
    bool OnBackButtonPressed() override { return false; }
    bool closeRequested() const override { return RootDialog::closeRequested() || IsOver(); }

    const String caption, text;
    const bool isWarning;

private:
    // The time of the match, so that the caption outlasts a pause.
    static double Now() { return Application::Get().GetTime().scaled; }
    double GetDuration() const; // seconds
    virtual bool IsOver() const { return Now() >= _endTime; }

    const double _endTime = Now() + GetDuration();
};
DESCRIBED(StageCaptionViewModel)

struct StageIntroViewModel final : StageCaptionViewModel {
    using StageCaptionViewModel::StageCaptionViewModel;
};
DESCRIBED(StageIntroViewModel)

struct StageIntroViewModelFactory {
    std::shared_ptr<StageIntroViewModel> CreateCommon(int32_t stage, int32_t totalStages) const;
    std::shared_ptr<StageIntroViewModel> CreateBoss() const;
    std::shared_ptr<StageIntroViewModel> CreateHordeEvent() const;

    const GameplayCommonRef& common;
    const ILocalization& localization;
};

struct StageClearedViewModel final : StageCaptionViewModel {
    explicit StageClearedViewModel(const ILocalization& localization);
};
DESCRIBED(StageClearedViewModel)

struct FloorClearedViewModel final : StageCaptionViewModel {
    FloorClearedViewModel(const ILocalization& localization, const String& floorName);
};
DESCRIBED(FloorClearedViewModel)

// Stays for as long as the player is out of ammunition.
class OutOfAmmoDialogViewModel final : public StageCaptionViewModel {
public:
    OutOfAmmoDialogViewModel(const ILocalization& localization, std::function<bool()> isOutOfAmmo);

private:
    bool IsOver() const override { return _isOver = _isOver || !_isOutOfAmmo(); }

    const std::function<bool()> _isOutOfAmmo;
    mutable bool _isOver = false;
};
DESCRIBED(OutOfAmmoDialogViewModel)

} // namespace Gameplay
