#pragma once
#include "Localization/Localization.h"
#include "RxMvvm/SelectionCollection.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Types/Color.h"

namespace Kvd::Ibo::UI::Meta {

// An item with a count, for views that follow streams. The count is what the owner sets, or else what the item says by
// itself. The owner is notified of taps and redirects.
class ItemViewModel : public CompositeDisposable {
public:
    using Counts = Observable<int64_t>;

private:
    struct CountSource {
        ReactiveProperty<Counts> byDefault{Counts::Return(0)}, explicitly;

        Counts Latest() const;
    };
    CountSource _count, _totalCount;
    ReactiveProperty<std::optional<bool>> _explicitDisplayCountRange;
    ReactiveProperty<Color> _countColor{Color{0, 0, 0, 0}};
    ReactiveProperty<int32_t> _alternations;

public:
    ItemViewModel(Ref<EntityRef> itemRef, std::shared_ptr<ILocalization> localization,
        std::shared_ptr<InventoryItemViewModelFactory> makeItem);

    // Shows the counts of the stream; without a stream, the item's own count again.
    void SetCount(const Counts& counts) { _count.explicitly.value(counts); }
    void SetTotalCount(const Counts& counts) { _totalCount.explicitly.value(counts); }
    // Sets whether the count is shown as "3 of 10". Without an answer it is, when the two numbers differ.
    void SetDisplayCountRange(std::optional<bool> isShown) { _explicitDisplayCountRange.value(isShown); }
    // A colour that can't be seen leaves the text as it is.
    void SetCountColor(const Color& color) { _countColor.value(color); }
    // The view has its alternative look as long as any result is held.
    Disposable SetAlternativeMode();

    LocalizedStringId lidName() const { return UIEntityUtils::GetLidName(itemRef); }
    LocalizedStringId description() const { return UIEntityUtils::GetDescription(itemRef); }
    String iconPath() const { return UIEntityUtils::GetIcon(itemRef); }
    Ref<ColorRef> rarityColor() const { return InventoryPresentationUtils::EvaluateRarityColor(itemRef); }

    const Ref<EntityRef> itemRef;
    const std::shared_ptr<IInventoryItemViewModel> inventoryItem; // none of what can't be owned
    const ReadOnlyReactiveProperty<int64_t> count, totalCount;
    const Observable<bool> displayCountRange, isAlternative;
    const Observable<String> countStr, totalCountStr;
    // What the item says by itself, whatever the owner has set.
    const Observable<int64_t> defaultCount, defaultTotalCount;
    const Observable<String> defaultCountStr, defaultTotalCountStr;

    const ReactiveProperty<bool> tapEnabled{true}, redirectEnabled{true};
    const ReactiveCommand<> tap{tapEnabled}, redirect{redirectEnabled};

    // What a grant of the item has really given.
    std::optional<InventoryGiveInfo> giveInfo;

protected:
    void SetDefaultCounts(const Counts& counts, const Counts& totalCounts);
};

// What the player has of a currency, and how much he can have. It follows the game and the time.
class CurrencyItemViewModel final : public ItemViewModel {
public:
    CurrencyItemViewModel(Ref<CurrencyRef> currencyRef, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<ILocalization> localization, std::shared_ptr<InventoryItemViewModelFactory> makeItem);

    const Ref<CurrencyRef> currencyRef;
    const bool canRecover, showFill;
    const Observable<bool> showRecoverTimer;
    const Observable<TimeSpan> timeUntilNextRecover;
    const Observable<String> timeUntilNextRecoverMMSS;
    const Observable<float> fillRatio;
    // Colour of the text, if it has one. It is another one while the player has none of the currency.
    const Observable<Ref<ColorRef>> color;
    const Observable<bool> playSfxWhenChanged;
    // Emits true when there is more than before, and false a moment later.
    const Subject<bool> playVfxWhenGained;

private:
    Disposable _effect;
};

// Makes the view models of items by the classes of their records.
class ItemViewModelFactory {
public:
    explicit ItemViewModelFactory(std::shared_ptr<MetaModel> meta) : _meta(std::move(meta)) {}

    // Two for one class are an error.
    template<class T> void Register(std::function<std::shared_ptr<ItemViewModel>(Ref<T>)> make) {
        _makers.Add(&TypeOf<T>(), [make = std::move(make)](Ref<EntityRef> item) { return make(item.As<T>()); });
    }
    // Hides all items of this class and of derived ones.
    template<class T> void RegisterSystemType() { _systemTypes.Add(&TypeOf<T>()); }

    bool ShouldSkip(const EntityRefId& id) const;
    bool CanHandle(const EntityRefId& id) const;
    // An error when there is none for the record's class.
    std::shared_ptr<ItemViewModel> Create(const EntityRefId& id) const;
    std::shared_ptr<ItemViewModel> Create(const EntityRefId& id, int64_t count, int64_t totalCount) const;
    std::shared_ptr<ItemViewModel> Create(const EntityRefId& id, int64_t count) const {
        return Create(id, count, count);
    }

private:
    Ref<EntityRef> Find(const EntityRefId& id) const { return _meta->rules.reference->Get<EntityRef>(id); }

    std::shared_ptr<MetaModel> _meta;
    Map<const Type*, std::function<std::shared_ptr<ItemViewModel>(Ref<EntityRef>)>> _makers;
    List<const Type*> _systemTypes;
};

// A view model for each of the items that can be shown. One that goes is disposed.
Jub::RxMvvm::SelectionCollection<std::shared_ptr<ItemViewModel>> ToSelectionCollection(
    const Observable<List<InventoryItemCountPair>>& items, std::shared_ptr<ItemViewModelFactory> factory);

} // namespace Kvd::Ibo::UI::Meta
