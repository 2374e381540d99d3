#include "Gallery/Gallery.h"

#include "Bindings/ViewBinder.h"
#include "Gallery/Reception.h"
#include "Text/Format.h"
#include "Types/Describe.h"

namespace Roomfall {

DESCRIBE(Gallery, BASE(Component) FIELDS(volume, lamplight, dialog, reception, firstPage, secondPage)
                      ACTIONS(ShowVolume, SwitchLamp, OpenDialog, CloseDialog, ShowFirstPage, ShowSecondPage))

void Gallery::Start() {
    _boundReception =
        UpdateEveryFrame(Kvd::Mvvm::BindView(*reception, std::make_shared<ReceptionViewModel>(), _context));
}

void Gallery::ShowVolume(float fraction) { volume->text(Format("{0:N0}%", fraction * 100)); }
void Gallery::SwitchLamp(bool isOn) { lamplight->CrossFadeAlpha(isOn ? 1 : 0, 0.6f, true); }
void Gallery::OpenDialog() {
    dialog->Rebind(); // lets it fade in; else it would be there at once, as when another dialog has hidden it
    dialog->Set("isVisible", true);
}
void Gallery::CloseDialog() { dialog->Set("isVisible", false); }

static void Show(const List<Handle<SceneObject>>& page, bool isShown) {
    for (const Handle<SceneObject>& part : page) part->activeSelf(isShown);
}
void Gallery::ShowFirstPage() {
    Show(secondPage, false);
    Show(firstPage, true);
}
void Gallery::ShowSecondPage() {
    Show(firstPage, false);
    Show(secondPage, true);
}

} // namespace Roomfall
