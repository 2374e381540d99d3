#include "Animation/Animator.h"
#include "Bindings/ListView.h"
#include "Bindings/ViewBinder.h"
#include "Scene/Application.h"
#include "Screens/Store/StorePageViewModel.h"

namespace Kvd::Store::View {

// Lets the cards of a list appear one after the other, from the one that the page scrolls to. It switches on the card's
// animator, which plays the appearance.
class StoreProductView final : public Component, public Mvvm::IBindableBase, public Pooling::IPoolCallbackReceiver {
public:
    Handle<Animator> _animator;
    float _startDelayMs = 0; // for each position in the list
    bool _useUnscaledTime = false;

    Mvvm::BindingHandle Bind(const Mvvm::BindingSource&, const Mvvm::BindingContext& context) override {
        Reset();
        _page = context.GetParent<IStorePageViewModel>();
        return {[this] { Advance(); }, Disposable([view = Handle<StoreProductView>(this)] {
            if (view) view->Reset();
        })};
    }

private:
    static constexpr double LongestStep = 0.030303031; // in seconds

    void OnRetain() override { Reset(); }
    void OnRelease() override { Reset(); }

    // The delay counts frames, so that a slow first frame doesn't show all cards at once.
    void Advance() {
        if (_animator->enabled()) return;
        const Time& time = Application::Get().GetTime();
        _elapsedTime += 1000 * std::clamp(_useUnscaledTime ? time.unscaled : time.scaled, 0.0, LongestStep);
        const auto* item = Object().GetComponent<Mvvm::ListViewItem>();
        const auto page = _page.lock();
        const int32_t position = (item ? item->dataIndex() : 0) - (page ? std::max(page->scrollIndex, 0) : 0);
        if (_startDelayMs * position <= _elapsedTime) _animator->enabled(true);
    }
    void Reset() {
        if (_animator && Object().IsActive()) {
            _animator->enabled(true);
            _animator->Rebind();
            _animator->Update(0);
        }
        if (_animator) _animator->enabled(false);
        _elapsedTime = 0;
        _page.reset();
    }

    std::weak_ptr<IStorePageViewModel> _page;
    float _elapsedTime = 0; // in milliseconds
};
DESCRIBED(StoreProductView)
DESCRIBE(StoreProductView, BASE(Component) FIELDS(_animator, _startDelayMs, _useUnscaledTime))

} // namespace Kvd::Store::View
