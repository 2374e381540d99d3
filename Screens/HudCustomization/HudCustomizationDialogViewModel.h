#pragma once
#include "Screens/HudCustomization/HudCustomizationModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Features::Gameplay::HudCustomization {

// Edits a copy of the layout. Only SaveAndClose and ResetToDefaults change the model.
class HudCustomizationDialogViewModel final : public Ibo::UI::RootDialog<> {
public:
    explicit HudCustomizationDialogViewModel(std::shared_ptr<IHudCustomizationModel> model)
        : hudElementModels(model->hudElementModels()), _model(std::move(model)) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::pauseDialogs; }
    bool isRolloutOpen() const { return _rolloutOpenRequested && !isDraggingHudElement; }
    bool hasSelected() const { return !selectedName.IsNullOrEmpty(); }
    bool isDefaultLayout() const { return _model->isDefaultLayout() && !hasChanges; }

    // Position and size of the selected control. Without a selection the getters return zero and the setters throw.
    Vector2 selectedPos() const { return Selected().pos; }
    void selectedPos(Vector2 value) { Change("pos").pos = value; }
    float selectedScale() const { return Selected().scale; }
    void selectedScale(float value) { Change("scale").scale = value; }
    float selectedAlpha() const { return Selected().alpha; }
    void selectedAlpha(float value) { Change("alpha").alpha = value; }

    void ToggleRollout() { _rolloutOpenRequested = !_rolloutOpenRequested; }
    void SaveAndClose();
    void ResetToDefaults();

    HudElementModels hudElementModels;
    String selectedName = "";
    bool isDraggingHudElement = false, hasChanges = false;

private:
    HudElementModel Selected() const;
    HudElementModel& Change(const String& field);

    const std::shared_ptr<IHudCustomizationModel> _model;
    bool _rolloutOpenRequested = true;
};
DESCRIBED(HudCustomizationDialogViewModel)

} // namespace Kvd::Features::Gameplay::HudCustomization
