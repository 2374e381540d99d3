#include "Gallery/Gallery.h"

#include "Text/Format.h"
#include "Types/Describe.h"

namespace Roomfall {

DESCRIBE(
    Gallery, BASE(Component) FIELDS(volume, lamplight, dialog) ACTIONS(ShowVolume, SwitchLamp, OpenDialog, CloseDialog))

void Gallery::ShowVolume(float part) { volume->text(Format("{0:N0}%", part * 100)); }
void Gallery::SwitchLamp(bool isOn) { lamplight->CrossFadeAlpha(isOn ? 1 : 0, 0.6f, true); }
void Gallery::OpenDialog() { dialog->Set("isVisible", true); }
void Gallery::CloseDialog() { dialog->Set("isVisible", false); }

} // namespace Roomfall
