#include "Animation/Animation.h"
#include "Bindings/ViewBinder.h"
#include "Records/Currencies.h"
#include "Scene/Application.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Types/Describe.h"
#include "Ui/Image.h"
#include "Ui/LayoutElement.h"
#include "Ui/RectMask.h"

// The goods of a reward that the player takes fly to their counters.
namespace Kvd::Features::GenericReward::Presentation {

// Marks the counter of a currency, where goods land.
class GoodsCounter final : public Component, public Mvvm::IBindable<IInventoryItemViewModel> {
public:
    Handle<Animation> icon; // where the goods land; it plays for each of them

    Mvvm::BindingHandle Bind(std::shared_ptr<IInventoryItemViewModel> viewModel, const Mvvm::BindingContext&) override {
        item = viewModel ? viewModel->inventoryRef() : nullptr;
        return {[] {}, Disposable([self = Handle(this)] {
            if (self) self->item = nullptr;
        })};
    }
    void Land() const {
        icon->Stop();
        icon->Play();
    }

    Ref<InventoryRef> item; // none while it is not bound
};
DESCRIBED(GoodsCounter)
DESCRIBE(GoodsCounter, BASE(Component) FIELDS(icon))

namespace {

float EaseInOut(float t) { return t * t * (3 - 2 * t); }

Vector3 CentreOf(const SceneObject& object) {
    const auto corners = object.GetComponent<RectTransform>()->WorldCorners();
    return (corners[0] + corners[2]) / 2;
}

} // namespace

// A picture on its way. It waits until the window below shows the counter, and vanishes if it has none.
class FlyingGood final : public Component, public IUpdate {
public:
    Ref<InventoryRef> item;
    float delay = 0; // before it starts, in seconds
    Vector3 start, bend;

private:
    static constexpr float Duration = 0.55f, Patience = 0.15f; // in seconds

    void Update() override {
        const float frame = std::min(Application::Get().GetTime().unscaledDelta, 0.1f);
        if (!_counter || !_counter->IsActive()) _counter = FindCounter();
        if (!_counter) {
            if ((_wait += frame) > Patience) Object().Destroy();
            return;
        }
        _flight += frame;
        const float t = EaseInOut(std::clamp((_flight - delay) / Duration, 0.f, 1.f)), size = 1 - 0.4f * t;
        const Vector3 end = CentreOf(_counter->icon->Object());
        Object().transform.position(start + (end - start) * t + bend * (4 * t * (1 - t)));
        Object().transform.localScale({size, size, 1});
        if (t < 1) return;
        _counter->Land();
        Object().Destroy();
    }
    GoodsCounter* FindCounter() const {
        for (GoodsCounter* counter : Application::Get().FindComponents<GoodsCounter>())
            if (counter->item == item) return counter;
        return nullptr;
    }

    float _wait = 0, _flight = 0; // in seconds
    Handle<GoodsCounter> _counter;
};
DESCRIBED(FlyingGood)
DESCRIBE(FlyingGood, BASE(Component))

// Lets a reward fly when the player takes it. Stands on the reward in the window that shows it.
class GoodsTakenView final : public Component, public IUpdate, public Mvvm::IBindable<InventoryItemCountPairViewModel> {
public:
    Handle<Image> icon;

    Mvvm::BindingHandle Bind(
        std::shared_ptr<InventoryItemCountPairViewModel> reward, const Mvvm::BindingContext& context) override {
        _reward = std::move(reward);
        _window = context.GetParent<GenericRewardViewModel>();
        return {[] {}, Disposable([self = Handle(this)] {
            if (self) self->_reward = nullptr;
        })};
    }

private:
    void Update() override {
        if (!_reward || !_window || !_window->closeRequested()) return;
        const InventoryItemCountPair reward = std::exchange(_reward, nullptr)->inventoryItemCountPair;
        const bool isTaken = _window->result() == RewardWindowClosedResult::ClaimedByUser;
        if (isTaken && reward.item.As<CurrencyRef>() && IsSeen()) LetFly(reward);
    }

    // Returns false for one that the player has to scroll to.
    bool IsSeen() const {
        const auto* const mask = Object().GetComponentInParents<RectMask>();
        const Vector3 centre = CentreOf(icon->Object());
        return !mask || mask->Object().GetComponent<RectTransform>()->Contains({centre.x, centre.y});
    }

    // They fly over all windows, as this one is about to go.
    void LetFly(const InventoryItemCountPair& reward) const {
        constexpr int64_t mostPictures = 5;
        const SceneObject* root = &Object();
        while (root->Parent()) root = root->Parent();
        SceneObject* const layer = root->FindChild("Hints");
        for (int64_t i = 0; layer && i < std::min(reward.count, mostPictures); i++) {
            SceneObject& picture = layer->AddChild("FlyingGood");
            picture.AddComponent<RectTransform>().sizeDelta({64, 64});
            picture.AddComponent<LayoutElement>().ignoreLayout(true); // the layer puts its hints in a column
            auto& image = picture.AddComponent<Image>();
            image.sprite(icon->sprite());
            image.type(ImageType::Fitting);
            image.catchesPointer = false;
            auto& good = picture.AddComponent<FlyingGood>();
            good.item = reward.item;
            good.delay = 0.07f * float(i);
            good.start = CentreOf(icon->Object());
            // Every other one takes the way round the other side.
            good.bend = layer->transform.LocalToWorld().Column(0) * (i % 2 ? 60.f : -60.f) * float(i + 1) / 2;
            picture.transform.position(good.start);
        }
    }

    std::shared_ptr<InventoryItemCountPairViewModel> _reward; // none once it was taken
    std::shared_ptr<GenericRewardViewModel> _window;
};
DESCRIBED(GoodsTakenView)
DESCRIBE(GoodsTakenView, BASE(Component) FIELDS(icon))

} // namespace Kvd::Features::GenericReward::Presentation
