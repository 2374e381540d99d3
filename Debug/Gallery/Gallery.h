#pragma once
#include "Animation/Animator.h"
#include "Bindings/BindingHandle.h"
#include "Mvvm/BindingContext.h"
#include "Ui/Label.h"

namespace Roomfall {

// The game's controls on two pages. What those of the first one do stands here, the reception is bound to a view model.
class Gallery final : public Component {
public:
    Handle<Label> volume;
    Handle<Graphic> lamplight;
    Handle<Animator> dialog;
    Handle<SceneObject> reception;
    List<Handle<SceneObject>> firstPage, secondPage; // what is seen of them

    // Shows the volume, from 0 to 1.
    void ShowVolume(float fraction);
    void SwitchLamp(bool isOn);
    void OpenDialog();
    void CloseDialog();
    void ShowFirstPage();
    void ShowSecondPage();

private:
    void Start() override;

    Kvd::Mvvm::BindingContext _context;
    Disposable _boundReception;
};
DESCRIBED(Gallery)

} // namespace Roomfall
