#include "Shell/Items/ItemViewModels.h"

#include "Records/BattlePass.h"
#include "Records/Heroes.h"
#include "Records/Player.h"
#include "Records/RandomDrops.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Shell/Common/AbbreviatedNumber.h"
#include "Shell/Common/TextFormatUtils.h"
#include "Streams/Interval.h"
#include "Text/Format.h"
#include "Utils/Scene/ColorExt.h"

namespace Kvd::Ibo::UI::Meta {

namespace {

constexpr float LeastOpacity = 0.01f;
constexpr double EffectSeconds = 0.25;

// What the question says of the currency: now, whenever the game has changed, and every second.
template<class F> auto Ask(const std::shared_ptr<MetaModel>& meta, Ref<CurrencyRef> currency, F question) {
    const auto seconds = Interval(Application::Get().UnscaledFrames(), 1).StartWith(-1);
    const auto answer = [meta, currency, question](
                            const Unit&, int64_t) { return question(meta->rules.Get<CurrencyRules>(), currency); };
    return CombineLatest(answer, meta->changed(), seconds);
}

const MetaScopeEntry itemViewModelsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<ItemViewModelFactory>([](Jub::DI::IScope& scope) {
        auto factory = std::make_shared<ItemViewModelFactory>(scope.Resolve<MetaModel>());
        const auto add = [&]<class T, class V>(Tag<T>, Tag<V>) {
            factory->template Register<T>([scope = scope.weak_from_this()](Ref<T> item) {
                return std::shared_ptr<ItemViewModel>(Jub::DI::Construct<V>(*Jub::DI::Lock(scope), item));
            });
        };
        factory->RegisterSystemType<EvaluableRewardRef>();
        add(Tag<CurrencyRef>(), Tag<CurrencyItemViewModel>());
        add(Tag<PlayerExpRef>(), Tag<ItemViewModel>());
        add(Tag<HeroPartRef>(), Tag<ItemViewModel>());
        add(Tag<RandomDropCollectionRef>(), Tag<ItemViewModel>());
        add(Tag<HeroRef>(), Tag<ItemViewModel>());
        add(Tag<BattlePassPremiumRef>(), Tag<ItemViewModel>());
        return factory;
    });
});

} // namespace

ItemViewModel::Counts ItemViewModel::CountSource::Latest() const {
    return CombineLatest(
        [](const Counts& own, const Counts& set) { return set == nullptr ? own : set; }, byDefault, explicitly)
        .Switch();
}

ItemViewModel::ItemViewModel(Ref<EntityRef> itemRef, std::shared_ptr<ILocalization> localization,
    std::shared_ptr<InventoryItemViewModelFactory> makeItem)
    : itemRef(itemRef), inventoryItem(itemRef.As<InventoryRef>() ? (*makeItem)(itemRef.As<InventoryRef>()) : nullptr),
      count(Add(ReadOnlyReactiveProperty<int64_t>(_count.Latest()))),
      totalCount(Add(ReadOnlyReactiveProperty<int64_t>(_totalCount.Latest()))),
      displayCountRange(CombineLatest(
          [](int64_t count, int64_t total, std::optional<bool> isShown) { return isShown.value_or(count != total); },
          count, totalCount, _explicitDisplayCountRange)),
      isAlternative(_alternations.Select([](int32_t marks) { return marks > 0; }).DistinctUntilChanged()),
      countStr(CombineLatest(
          [](int64_t count, const Color& color) {
              const String text = AbbreviatedNumber::Format(count);
              return color.a <= LeastOpacity ? text : ColorExt::ToColoredRichText(color, text);
          }, count, _countColor)),
      totalCountStr(TextFormatUtils::ToShortNumericValue(totalCount, localization)),
      defaultCount(_count.byDefault.Switch()), defaultTotalCount(_totalCount.byDefault.Switch()),
      defaultCountStr(TextFormatUtils::ToShortNumericValue(defaultCount, localization)),
      defaultTotalCountStr(TextFormatUtils::ToShortNumericValue(defaultTotalCount, localization)) {
    Add(tap);
    Add(redirect);
}

void ItemViewModel::SetDefaultCounts(const Counts& counts, const Counts& totalCounts) {
    _count.byDefault.value(counts);
    _totalCount.byDefault.value(totalCounts);
}

Disposable ItemViewModel::SetAlternativeMode() {
    _alternations.value(_alternations.value() + 1);
    return Disposable([marks = _alternations] { marks.value(marks.value() - 1); });
}

CurrencyItemViewModel::CurrencyItemViewModel(Ref<CurrencyRef> currencyRef, std::shared_ptr<MetaModel> meta,
    std::shared_ptr<ILocalization> localization, std::shared_ptr<InventoryItemViewModelFactory> makeItem)
    : ItemViewModel(currencyRef, std::move(localization), std::move(makeItem)), currencyRef(currencyRef),
      canRecover(currencyRef->interval >= 1 && currencyRef->countPerInterval >= 1), showFill(currencyRef->limit > 0),
      showRecoverTimer(Ask(meta, currencyRef,
          [canRecover = canRecover](const CurrencyRules& rules, Ref<CurrencyRef> currency) {
              return canRecover && rules.GetQuantity(currency) < rules.GetLimit(currency);
          })),
      timeUntilNextRecover(Ask(meta, currencyRef,
          [](const CurrencyRules& rules, Ref<CurrencyRef> currency) {
              return rules.GetTimeUntilNextRecover(currency);
          })),
      timeUntilNextRecoverMMSS(
          timeUntilNextRecover.Select([](TimeSpan time) { return Engine::ToText(FormatArgument(time), "mm\\:ss"); })),
      fillRatio(count.Select([meta, currencyRef](int64_t count) {
          return float(count) / float(meta->rules.Get<CurrencyRules>().GetLimit(currencyRef));
      })),
      color(Ask(meta, currencyRef,
          [](const CurrencyRules& rules, Ref<CurrencyRef> currency) {
              const Ref<CurrencyRarityRef> rarity = currency->rarity;
              if (!rarity) return Ref<ColorRef>();
              return rules.GetQuantity(currency) < 1 ? rarity->zeroCountTextColor : rarity->textColor;
          })),
      playSfxWhenChanged(currencyRef->shouldPlaySfxWhenChanged ? count.Skip(1).Select([] { return true; })
                                                               : Observable<bool>::Return(false)) {
    const auto ask = [&](auto question) { return Ask(meta, currencyRef, question); };
    SetDefaultCounts(ask([](const CurrencyRules& rules, Ref<CurrencyRef> own) { return rules.GetQuantity(own); }),
        ask([](const CurrencyRules& rules, Ref<CurrencyRef> own) { return rules.GetLimit(own); }));

    Add(playVfxWhenGained);
    Add(count.Pairwise().Subscribe([this, isRunning = std::make_shared<bool>()](const Pair<int64_t>& counts) {
        if (counts.previous >= counts.current || *isRunning) return;
        *isRunning = true;
        playVfxWhenGained.OnNext(true);
        _effect = Interval(Application::Get().UnscaledFrames(), EffectSeconds).Take(1).Subscribe([this, isRunning] {
            *isRunning = false;
            playVfxWhenGained.OnNext(false);
        });
    }));
}

bool ItemViewModelFactory::ShouldSkip(const EntityRefId& id) const {
    const Type& type = TypeOf(*Find(id));
    return std::ranges::any_of(_systemTypes, [&](const Type* system) { return type.Is(*system); });
}

bool ItemViewModelFactory::CanHandle(const EntityRefId& id) const { return _makers.Contains(&TypeOf(*Find(id))); }

std::shared_ptr<ItemViewModel> ItemViewModelFactory::Create(const EntityRefId& id) const {
    const Ref<EntityRef> item = Find(id);
    const Type& type = TypeOf(*item);
    if (const auto* make = _makers.Find(&type)) return (*make)(item);
    throw ArgumentException(ShouldSkip(id) ? type.name + " '" + id.id + "' must be skipped"
                                           : "Item factory is not registered for type: '" + type.name + "'",
        "id");
}

std::shared_ptr<ItemViewModel> ItemViewModelFactory::Create(
    const EntityRefId& id, int64_t count, int64_t totalCount) const {
    auto item = Create(id);
    item->SetCount(ItemViewModel::Counts::Return(count));
    item->SetTotalCount(ItemViewModel::Counts::Return(totalCount));
    return item;
}

Jub::RxMvvm::SelectionCollection<std::shared_ptr<ItemViewModel>> ToSelectionCollection(
    const Observable<List<InventoryItemCountPair>>& items, std::shared_ptr<ItemViewModelFactory> factory) {
    const auto shown = items.Select([factory](const List<InventoryItemCountPair>& all) {
        List<InventoryItemCountPair> kept;
        for (const InventoryItemCountPair& pair : all)
            if (!factory->ShouldSkip(pair.item->id)) kept.Add(pair);
        return kept;
    });
    return Jub::RxMvvm::ToSelectionCollection(
        shown, [factory](const InventoryItemCountPair& pair) { return factory->Create(pair.item->id, pair.count); });
}

} // namespace Kvd::Ibo::UI::Meta
