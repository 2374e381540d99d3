#include "Animation/Animator.h"
#include "Bindings/ViewBinder.h"
#include "Hud/Dialogs/CutsceneViewModels.h"
#include "Types/Describe.h"
#include "Ui/Image.h"

namespace Kvd::Features::Gameplay::SpeechBubbles::Presentation {

// Shows the two portraits, and lights the speaker's.
struct SpeechBubbleDialogView final : Component, IUpdate, Mvvm::IBindable<SpeechBubbleDialogViewModel> {
    Mvvm::BindingHandle Bind(
        std::shared_ptr<SpeechBubbleDialogViewModel> viewModel, const Mvvm::BindingContext&) override {
        _viewModel = std::move(viewModel);
        for (const Handle<Image>& image : {leftPortrait, oldLeftPortrait, rightPortrait, oldRightPortrait})
            Show(*image, nullptr);
        return {[] {}, Disposable([self = Handle(this)] {
            if (self) self->_viewModel = nullptr;
        })};
    }

    void Update() override {
        const SpeechBubbleDialogViewModel* shown = _viewModel.get();
        leftPortrait->color(shown && shown->isLeftSpeaker() ? activePortraitColor : inactivePortraitColor);
        rightPortrait->color(shown && shown->isRightSpeaker() ? activePortraitColor : inactivePortraitColor);
        Change(*leftPortrait, *oldLeftPortrait, shown ? shown->leftPortrait() : nullptr, "changeLeft");
        Change(*rightPortrait, *oldRightPortrait, shown ? shown->rightPortrait() : nullptr, "changeRight");
    }

    Handle<Image> leftPortrait, oldLeftPortrait, rightPortrait, oldRightPortrait;
    Color activePortraitColor, inactivePortraitColor;
    Handle<Animator> animator;

private:
    static void Show(Image& image, const Handle<Sprite>& sprite) {
        image.sprite(sprite);
        image.enabled(bool(sprite));
    }

    void Change(Image& image, Image& old, const Handle<Sprite>& wanted, AnimatorName trigger) const {
        if (image.sprite() == wanted) return;
        Show(old, image.sprite());
        Show(image, wanted);
        animator->Set(trigger, true);
    }

    std::shared_ptr<SpeechBubbleDialogViewModel> _viewModel;
};
DESCRIBED(SpeechBubbleDialogView)
DESCRIBE(SpeechBubbleDialogView, BASE(Component) FIELDS(leftPortrait, oldLeftPortrait, rightPortrait, oldRightPortrait,
                                     activePortraitColor, inactivePortraitColor, animator))

} // namespace Kvd::Features::Gameplay::SpeechBubbles::Presentation
