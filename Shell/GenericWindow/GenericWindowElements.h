#pragma once
#include "Types/Color.h"
#include "Ui/LayoutGroup.h"

// What generic windows are made of. Each class is shown by the template with its name.
namespace Kvd::GenericWindow::Presentation {

struct IGenericWindowElementViewModel {
    virtual ~IGenericWindowElementViewModel() = default;
};
DESCRIBED(IGenericWindowElementViewModel)

using GenericWindowElements = List<std::shared_ptr<IGenericWindowElementViewModel>>;

struct GenericWindowTextElementViewModel : IGenericWindowElementViewModel {
    explicit GenericWindowTextElementViewModel(String text) : text(std::move(text)) {}

    const String text;
};
DESCRIBED(GenericWindowTextElementViewModel)
struct GenericWindowTextElementLeftViewModel final : GenericWindowTextElementViewModel {
    using GenericWindowTextElementViewModel::GenericWindowTextElementViewModel;
};
DESCRIBED(GenericWindowTextElementLeftViewModel)
struct GenericWindowWarningViewModel final : GenericWindowTextElementViewModel {
    using GenericWindowTextElementViewModel::GenericWindowTextElementViewModel;
};
DESCRIBED(GenericWindowWarningViewModel)

struct GenericWindowImageViewModel final : IGenericWindowElementViewModel {
    GenericWindowImageViewModel(String sprite, Color tint) : imageSprite(std::move(sprite)), imageTint(tint) {}

    const String imageSprite; // its path
    const Color imageTint;
};
DESCRIBED(GenericWindowImageViewModel)

struct GenericWindowGroupViewModel : IGenericWindowElementViewModel {
    GenericWindowElements children;
    std::shared_ptr<RectOffset> paddings = std::make_shared<RectOffset>();
    float spacing = 0;
};
DESCRIBED(GenericWindowGroupViewModel)
struct GenericWindowHorizontalGroupViewModel final : GenericWindowGroupViewModel {};
DESCRIBED(GenericWindowHorizontalGroupViewModel)
struct GenericWindowVerticalGroupViewModel final : GenericWindowGroupViewModel {};
DESCRIBED(GenericWindowVerticalGroupViewModel)

// Shows another element over a picture.
struct GenericBodyWithBackgroundElementViewModel final : IGenericWindowElementViewModel {
    GenericBodyWithBackgroundElementViewModel(
        String sprite, Color tint, std::shared_ptr<IGenericWindowElementViewModel> content)
        : imageSprite(std::move(sprite)), imageTint(tint), content(std::move(content)) {}

    const String imageSprite;
    const Color imageTint;
    const std::shared_ptr<IGenericWindowElementViewModel> content;
};
DESCRIBED(GenericBodyWithBackgroundElementViewModel)

class GenericWindowTextButtonViewModel {
public:
    GenericWindowTextButtonViewModel(String text, std::function<void()> onClick)
        : text(std::move(text)), _onClick(std::move(onClick)) {}
    virtual ~GenericWindowTextButtonViewModel() = default;

    void OnClick() { _onClick(); }

    const String text;
    bool takesKeys = false; // Space and Enter click it

private:
    std::function<void()> _onClick;
};
DESCRIBED(GenericWindowTextButtonViewModel)

#define COLORED_BUTTON(Name)                                                                                           \
    struct Name final : GenericWindowTextButtonViewModel {                                                             \
        using GenericWindowTextButtonViewModel::GenericWindowTextButtonViewModel;                                      \
    };                                                                                                                 \
    DESCRIBED(Name)
COLORED_BUTTON(GenericWindowTextButtonRedViewModel)
COLORED_BUTTON(GenericWindowTextButtonBlueViewModel)
COLORED_BUTTON(GenericWindowTextButtonGreenViewModel)
COLORED_BUTTON(GenericWindowTextButtonGrayViewModel)
#undef COLORED_BUTTON

} // namespace Kvd::GenericWindow::Presentation
