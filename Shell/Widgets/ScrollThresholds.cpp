#include "Shell/Widgets/ScrollThresholds.h"

#include "Scene/Application.h"
#include "UiExt/RectTransformExtensions.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(ScrollThresholdsViewModel, PROPERTIES(topBtn, rightBtn, bottomBtn, leftBtn))
DESCRIBE(ScrollThresholdsView, BASE(Component) FIELDS(scrollRect, buttonPower))

Observable<bool> ScrollThresholdsViewModel::Hides(size_t side) const {
    constexpr float leastHidden = 5;
    return onScrollOffsets.Select([side](const std::array<float, 4>& offsets) { return offsets[side] < -leastHidden; });
}

void ScrollThresholdsView::OnBind(
    std::shared_ptr<ScrollThresholdsViewModel> viewModel, const Mvvm::BindingContext&, CompositeDisposable& container) {
    if (!viewModel) return;
    const auto report = [viewModel, scroll = scrollRect] {
        if (!scroll) return;
        const auto [top, right, bottom, left] = EngineUI::GetOverflow(*scroll);
        viewModel->onScrollOffsets.OnNext({-top, -right, -bottom, -left});
    };
    scrollRect->valueChanged.Subscribe(report).AddTo(container);
    Application::Get().Frames().Take(1).Subscribe(report).AddTo(container);

    const auto push = [&](const ReactiveCommand<>& button, Vector2 direction) {
        button.Subscribe([scroll = scrollRect, speed = direction * buttonPower] {
            scroll->velocity += speed;
        }).AddTo(container);
    };
    push(viewModel->leftBtn, {1, 0});
    push(viewModel->rightBtn, {-1, 0});
    push(viewModel->topBtn, {0, -1});
    push(viewModel->bottomBtn, {0, 1});
}

} // namespace Kvd::Ibo::UI::Meta
