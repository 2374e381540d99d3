#pragma once
#include "RxMvvm/View.h"
#include "Streams/DescribeStreams.h"
#include "Ui/ScrollRect.h"

namespace Kvd::Ibo::UI::Meta {

// Arrow buttons around a scroll view. Each is enabled while content is hidden on its side. Not used by the game.
struct ScrollThresholdsViewModel final {
    // Emits the distances from the top, right, bottom and left edge of the viewport to that of the content; negative
    // where content is hidden.
    const Subject<std::array<float, 4>> onScrollOffsets;
    const Observable<bool> topThreshold = Hides(0), rightThreshold = Hides(1), bottomThreshold = Hides(2),
                           leftThreshold = Hides(3);
    const ReactiveCommand<> topBtn{topThreshold}, rightBtn{rightThreshold}, bottomBtn{bottomThreshold},
        leftBtn{leftThreshold};

private:
    Observable<bool> Hides(size_t side) const;
};
DESCRIBED(ScrollThresholdsViewModel)

// Not used by the game.
class ScrollThresholdsView final : public Jub::RxMvvm::View<ScrollThresholdsViewModel> {
public:
    Handle<ScrollRect> scrollRect;
    float buttonPower = 500; // the speed that a press adds, in units a second

private:
    void OnBind(std::shared_ptr<ScrollThresholdsViewModel> viewModel, const Mvvm::BindingContext& context,
        CompositeDisposable& container) override;
};
DESCRIBED(ScrollThresholdsView)

} // namespace Kvd::Ibo::UI::Meta
