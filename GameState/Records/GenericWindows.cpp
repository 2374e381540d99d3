#include "Records/GenericWindows.h"

#include "Types/Describe.h"

namespace Kvd::GenericWindow::Reference {

DESCRIBE(GenericWindowRef,
    BASE(EntityRef) FIELDS(bodyElements, dialogButtons, headerBackgroundColor, lidParams, minSizeX, minSizeY, titleLid))
DESCRIBE(GenericWindowResultRef, BASE(EntityRef))
DESCRIBE(GenericWindowElementRef, BASE(EntityRef))
DESCRIBE(GenericWindowTextElementRef, BASE(GenericWindowElementRef) FIELDS(lidParams, text, textIsLid, textIsParam))
DESCRIBE(GenericWindowWarningRef, BASE(GenericWindowTextElementRef))
DESCRIBE(GenericWindowImageRef, BASE(GenericWindowElementRef) FIELDS(pathIsParam, spritePath, spriteTint))
DESCRIBE(GenericWindowElementWithBackgroundRef, BASE(GenericWindowElementRef) FIELDS(content, spritePath, spriteTint))
DESCRIBE(GenericWindowGroupRef, BASE(GenericWindowElementRef) FIELDS(bottom, content, left, right, spacing, top))
DESCRIBE(GenericWindowHorizontalGroupRef, BASE(GenericWindowGroupRef))
DESCRIBE(GenericWindowVerticalGroupRef, BASE(GenericWindowGroupRef))
DESCRIBE(GenericWindowTextButtonRef, BASE(EntityRef) FIELDS(caption, captionIsLid, captionIsParam, lidParams, outcome))
DESCRIBE(GenericWindowTextButtonBlueRef, BASE(GenericWindowTextButtonRef))
DESCRIBE(GenericWindowTextButtonGrayRef, BASE(GenericWindowTextButtonRef))
DESCRIBE(GenericWindowTextButtonGreenRef, BASE(GenericWindowTextButtonRef))
DESCRIBE(GenericWindowTextButtonRedRef, BASE(GenericWindowTextButtonRef))

} // namespace Kvd::GenericWindow::Reference
