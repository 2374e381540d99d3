#pragma once
#include "Records/Forward/Game.h"

namespace Kvd::GenericWindow::Reference {

// A message that static data describes. The caller that shows it gives the parameters.
struct GenericWindowRef : EntityRef {
    List<Ref<GenericWindowElementRef>> bodyElements;
    List<Ref<GenericWindowTextButtonRef>> dialogButtons;
    Ref<ColorRef> headerBackgroundColor;
    List<String> lidParams; // names of the parameters that fill the title
    int32_t minSizeX = 0;
    int32_t minSizeY = 0;
    String titleLid;
};

// What the player has answered.
struct GenericWindowResultRef : EntityRef {};

struct GenericWindowElementRef : EntityRef {

protected:
    GenericWindowElementRef() = default;
};

struct GenericWindowTextElementRef : GenericWindowElementRef {
    List<String> lidParams; // names of the parameters that fill the text
    String text;
    bool textIsLid = false;   // the id of a localised text
    bool textIsParam = false; // the name of a parameter
};

struct GenericWindowWarningRef : GenericWindowTextElementRef {};

struct GenericWindowImageRef : GenericWindowElementRef {
    bool pathIsParam = false; // the name of a parameter
    String spritePath;
    String spriteTint;
};

struct GenericWindowElementWithBackgroundRef : GenericWindowElementRef {
    Ref<GenericWindowElementRef> content;
    String spritePath;
    String spriteTint;
};

struct GenericWindowGroupRef : GenericWindowElementRef {
    int32_t bottom = 0;
    List<Ref<GenericWindowElementRef>> content;
    int32_t left = 0;
    int32_t right = 0;
    float spacing = 0;
    int32_t top = 0;

protected:
    GenericWindowGroupRef() = default;
};

struct GenericWindowHorizontalGroupRef : GenericWindowGroupRef {};

struct GenericWindowVerticalGroupRef : GenericWindowGroupRef {};

struct GenericWindowTextButtonRef : EntityRef {
    String caption;
    bool captionIsLid = false;   // the id of a localised text
    bool captionIsParam = false; // the name of a parameter
    List<String> lidParams;      // names of the parameters that fill the caption
    Ref<GenericWindowResultRef> outcome;
};

struct GenericWindowTextButtonBlueRef : GenericWindowTextButtonRef {};

struct GenericWindowTextButtonGrayRef : GenericWindowTextButtonRef {};

struct GenericWindowTextButtonGreenRef : GenericWindowTextButtonRef {};

struct GenericWindowTextButtonRedRef : GenericWindowTextButtonRef {};

} // namespace Kvd::GenericWindow::Reference
