#include "Screens/HudCustomization/HudCustomizationDialogViewModel.h"

#include "Records/GameConfig.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::Gameplay::HudCustomization {

DESCRIBE(HudCustomizationDialogViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(isRolloutOpen, hasSelected, hasChanges, isDefaultLayout,
        selectedScale, selectedAlpha) ACTIONS(Close, ResetToDefaults, SaveAndClose, ToggleRollout))

static const MetaScopeEntry hudCustomizationRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<IHudCustomizationModel>([](Jub::DI::IScope& services) {
        const String& path = (*services.Resolve<Ref<GameConfigRef>>())->defaultHudLayoutAsset;
        return std::make_shared<HudCustomizationModel>(
            services.Resolve<ILocalClientPrefs>(), Application::Get().GetAssets().Get<HudLayout>(path));
    });
    BindWindow<Ibo::UI::Meta::ShowHudCustomizationDialog, HudCustomizationDialogViewModel>(
        scope, Ibo::UI::Root::Background::Blurred);
});

HudElementModel HudCustomizationDialogViewModel::Selected() const {
    return hasSelected() ? hudElementModels.at(selectedName) : HudElementModel{.scale = 0, .alpha = 0};
}

HudElementModel& HudCustomizationDialogViewModel::Change(const String& field) {
    if (!hasSelected())
        throw InvalidOperationException("Can't set selected element " + field +
                                        " when there is no selected element (selectedName is null or empty)");
    hasChanges = true;
    return hudElementModels.at(selectedName);
}

void HudCustomizationDialogViewModel::SaveAndClose() {
    _model->Save(hudElementModels);
    Close();
}

void HudCustomizationDialogViewModel::ResetToDefaults() {
    _model->Reset();
    hudElementModels = _model->hudElementModels();
    if (!hudElementModels.contains(selectedName)) selectedName = "";
    hasChanges = false;
}

} // namespace Kvd::Features::Gameplay::HudCustomization
