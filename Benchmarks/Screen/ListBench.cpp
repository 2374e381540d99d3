#include "Benchmarks/Support/Compare.h"
#include "Bindings/BindingElement.h"
#include "Bindings/ListView.h"
#include "Bindings/ListViewLinearLayout.h"
#include "Bindings/UIBindings.h"
#include "Mvvm/ViewModelCollection.h"
#include "Scene/Application.h"
#include "Ui/LayoutElement.h"
#include "Ui/Ui.h"

using namespace Kvd::Mvvm;

namespace {

struct RowViewModel {
    float height = 0;
};
DESCRIBED(RowViewModel)
DESCRIBE(RowViewModel, FIELDS(height))

struct RowHeightBinding : ControlBinding<LayoutElement, float> {
    void Set(const float& value) override { target->preferredHeight(value); }
};
DESCRIBED(RowHeightBinding)
DESCRIBE(RowHeightBinding, BASE(BindingElement) FIELDS(target))

// So many rows, each of a height of its own, which are seen through a window of 400 by 600 units.
class Rows {
public:
    Rows(SceneObject& screen, const Handle<SceneObject>& row, int32_t count, const BindingContext& context)
        : _list(screen.AddChild("List").AddComponent<RectTransform>().Object().AddComponent<ListView>()) {
        _list.Object().GetComponent<RectTransform>()->sizeDelta({400, 600});
        _content = &_list.Object().AddChild("Content").AddComponent<RectTransform>();
        _content->anchorMin({0, 1});
        _content->anchorMax({1, 1});
        _content->pivot({0.5f, 1});
        auto& scrolling = _list.Object().AddComponent<ScrollRect>();
        scrolling.content = _list.content = _content;
        _list.scrollRect = &scrolling;
        _list.layout = std::make_unique<ListViewLinearLayout>();
        auto selector = std::make_unique<ViewTemplateSelector>();
        selector->prefab = row;
        _list.itemTemplateSelector = std::move(selector);

        std::vector<std::shared_ptr<RowViewModel>> rows;
        for (int32_t i = 0; i < count; i++) rows.push_back(std::make_shared<RowViewModel>(20.0f + i % 50));
        _list.Show(ViewModelCollection<std::shared_ptr<RowViewModel>>::Create(
                       [rows = std::move(rows)] { return rows; }, Versioned::immutable),
            &context);
        _list.Object().activeSelf(false);
    }

    // Over new rows in every frame, and from the start again at the end.
    void Scroll(int32_t frames) {
        _list.Object().activeSelf(true);
        for (int32_t i = 0; i < frames; i++) {
            const float place = _content->anchoredPosition().y + 157;
            _content->anchoredPosition({0, place < _content->Size().y - 600 ? place : 0});
            _list.UpdateSubviews();
            Application::Get().RunFrame(1.0 / 60);
        }
        _list.Object().activeSelf(false);
    }

private:
    ListView& _list;
    RectTransform* _content;
};

} // namespace

BENCH(screen, Lists) {
    const Input input;
    Application application;
    const Ui ui;
    SceneObject& screen = application.ActiveScene().Add("Screen");
    screen.AddComponent<RectTransform>();
    screen.AddComponent<Canvas>();
    SceneObject row("Row");
    row.AddComponent<RectTransform>().sizeDelta({400, 50});
    auto height = std::make_unique<RowHeightBinding>();
    height->target = &row.AddComponent<LayoutElement>();
    height->path = "height";
    row.AddComponent<UIBindings>().bindings.Add(std::move(height));

    const BindingContext context;
    Rows many(screen, &row, 100'000, context), few(screen, &row, 1'000, context);
    constexpr int32_t frames = 100;
    Bench::Compare("Scrolling through 100,000 rows, beside 1,000", 1.5, frames, [&] { many.Scroll(frames); },
        [&] { few.Scroll(frames); });
}
