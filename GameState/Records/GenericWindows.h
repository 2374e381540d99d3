#pragma once
#include "Records/Forward.h"

namespace Kvd::GenericWindow::Reference {

struct GenericWindowRef : EntityRef {
    List<Ref<GenericWindowElementRef>> bodyElements;
    List<Ref<GenericWindowTextButtonRef>> dialogButtons;
    Ref<ColorRef> headerBackgroundColor;
    List<String> lidParams;
    int32_t minSizeX = 0;
    int32_t minSizeY = 0;
    String titleLid;
};

struct GenericWindowResultRef : EntityRef {};

struct GenericWindowElementRef : EntityRef {

protected:
    GenericWindowElementRef() = default;
};

struct GenericWindowTextElementRef : GenericWindowElementRef {
    List<String> lidParams;
    String text;
    bool textIsLid = false;
    bool textIsParam = false;
};

struct GenericWindowWarningRef : GenericWindowTextElementRef {};

struct GenericWindowImageRef : GenericWindowElementRef {
    bool pathIsParam = false;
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
    bool captionIsLid = false;
    bool captionIsParam = false;
    List<String> lidParams;
    Ref<GenericWindowResultRef> outcome;
};

struct GenericWindowTextButtonBlueRef : GenericWindowTextButtonRef {};

struct GenericWindowTextButtonGrayRef : GenericWindowTextButtonRef {};

struct GenericWindowTextButtonGreenRef : GenericWindowTextButtonRef {};

struct GenericWindowTextButtonRedRef : GenericWindowTextButtonRef {};

} // namespace Kvd::GenericWindow::Reference
