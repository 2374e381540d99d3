/*
 * Decides which store products are on offer and keeps a row with status and tasks for each one
 * offered or cooling down. An update first expires products, then lets the catalogues fill their
 * places, then tries the products that have no catalogue, and finally drops the rows still Idle.
 * Removing a row is what ends a cooldown and makes the product free to be added again.
 */
#include "Store/StoreCatalogRules.h"

#include "Current/GameState.h"
#include "Records/GameConfig.h"
#include "Records/PlayerConditions.h"
#include "Rules/Drops/RandomizerRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Nesting.h"
#include "Rules/PartnerRules.h"
#include "Rules/Tasks/ScheduleRules.h"

namespace Kvd::Store::Rules {

namespace {

const MetaFeature<StoreCatalogRules> storeCatalogFeature;

// Searches nested "and" conditions depth first and returns the first period. A period inside any
// other kind of composite is not found.
Ref<PeriodConditionRef> FindPeriod(Ref<ConditionRef> condition, int32_t& depth) {
    const Meta::Nesting nesting(depth);
    if (const auto all = condition.As<CompositeAndConditionRef>())
        for (const Ref<ConditionRef> part : all->conditions)
            if (const auto period = FindPeriod(part, depth)) return period;
    return condition.As<PeriodConditionRef>();
}

} // namespace

StoreCatalogRules::StoreCatalogRules(PlayRules& rules) : _rules(rules), _products(rules.state), _common(rules.state) {
    rules.conditionRules.Add<StoreProductAvailableConditionRef>([this](const auto& condition) {
        const std::optional<StoreProductId> id = GetAvailableProductId(condition.productRef);
        return id && !(condition.notDisabledOnly && IsDisabled(*id));
    });
}

Ref<StoreSettingsRef> StoreCatalogRules::storeSettings() const { return _rules.configRef.storeSettings; }

std::optional<StoreProductId> StoreCatalogRules::GetStoreProductIdByRef(Ref<StoreProductRef> product) const {
    const Row row = Find(product);
    return row ? std::optional(row.id()) : std::nullopt;
}

std::optional<StoreProductId> StoreCatalogRules::GetAvailableProductId(Ref<StoreProductRef> product) const {
    const Row row = Find(product);
    return row && row->status == StoreProductStatus::Added ? std::optional(row.id()) : std::nullopt;
}

void StoreCatalogRules::SortByOrder(List<StoreProductId>& products) const {
    const auto orderOf = [this](StoreProductId id) { return GetProductRef(id)->visualRef->order; };
    products.Sort([&](StoreProductId a, StoreProductId b) { return orderOf(a) < orderOf(b); });
}

// The first product of a group enters it in the set; later ones fail to and are removed. Groups A,
// B, none, A thus keep the first three products. The list's order decides which product stays, so
// sort beforehand.
void StoreCatalogRules::KeepFirstOfEachGroup(List<StoreProductId>& products) const {
    Set<Ref<StoreProductGroupRef>> seen;
    products.RemoveIf([&](StoreProductId id) {
        const Ref<StoreProductGroupRef> group = GetProductRef(id)->groupRef;
        return group && !seen.Add(group);
    });
}

bool StoreCatalogRules::IsDisabled(StoreProductId id) const {
    const Row row = _products.Get(id);
    // The row keeps its disableTask during the cooldown, so the status must be checked as well.
    return row->status == StoreProductStatus::Added && _rules.taskRules.IsCompleted(row->disableTask);
}

bool StoreCatalogRules::IsLocked(StoreProductId id) const {
    const Row row = _products.Get(id);
    return row->status == StoreProductStatus::Added && !_rules.conditionRules.IsMet(row->productRef->unlockCondition);
}

// The member pointer picks the task, which lets the timer and the limit queries share this code. A
// row without that task gives an empty list.
List<TaskProgress> StoreCatalogRules::ProgressOf(
    StoreProductId id, std::shared_ptr<Task> StoreProductState::* task) const {
    const StoreProductState& row = *_products.Get(id);
    List<TaskProgress> progress;
    if (row.status == StoreProductStatus::Added && row.*task) _rules.taskRules.GetProgress(*(row.*task), progress);
    return progress;
}

std::optional<TimePeriod> StoreCatalogRules::GetTimePeriod(Ref<StoreProductRef> product) {
    int32_t depth = 0;
    const Ref<PeriodConditionRef> period = FindPeriod(product->enableCondition, depth);
    if (!period) return {};
    // A start at 12:00 with an active duration of 6 hours ends at 18:00.
    return TimePeriod{period->startDateTime, period->startDateTime + period->activeDurationTimeSpan};
}

// Concerns only products with an ads price, and only while the current partner is listed in the
// settings. Without settings no price is blocked.
bool StoreCatalogRules::IsPriceBlocked(Ref<StoreProductRef> product) const {
    return storeSettings() &&
           storeSettings()->partnersWithDisabledAds.Contains(_rules.Get<PartnerRules>().GetCurrentPartner()) &&
           product->price.As<AdsPriceRef>();
}

// A row that is Added or on Cooldown rules the product out, so it can't be offered twice. An Idle
// row doesn't, and its isForceEnabled then replaces both the enable condition and the price check.
bool StoreCatalogRules::CanAdd(Ref<StoreProductRef> product) const {
    const Row row = Find(product);
    if (row && row->status != StoreProductStatus::Idle) return false;
    return (row && row->isForceEnabled) ||
           (_rules.conditionRules.IsMet(product->enableCondition) && !IsPriceBlocked(product));
}

bool StoreCatalogRules::TryAdd(Ref<StoreProductRef> product) {
    if (!CanAdd(product)) return false;
    Add(product);
    return true;
}

// Checks nothing itself, so callers must have asked CanAdd. Both tasks start anew, so a product
// offered again doesn't inherit the progress of its last offer.
void StoreCatalogRules::Add(Ref<StoreProductRef> product) {
    Row row = _products.GetOrAdd(&StoreProductState::productRef, product);
    row.Set(&StoreProductState::status, StoreProductStatus::Added);
    row.Set(&StoreProductState::disableTask, _rules.taskRules.Start(product->disableTask));
    row.Set(&StoreProductState::removeTask, _rules.taskRules.Start(product->removeTask));
    row.Set(&StoreProductState::creationDate, _rules.utcTime());
}

void StoreCatalogRules::Update() {
    // Comes first so that places freed now can be filled in the same update.
    ExpireProducts();
    const IReference& reference = *_rules.reference;
    for (const auto catalog : reference.GetAll<StoreProductCatalogRef>()) Roll(*catalog);
    for (const auto catalog : reference.GetAll<StoreWeightedCatalogRef>()) Roll(*catalog);
    for (const auto chain : reference.GetAll<StoreChainCatalogRef>()) Roll(*chain);
    // Products with a catalogue are left to it, since adding them here would bypass its limit.
    for (const Ref<StoreProductRef> product : reference.GetAll<StoreProductRef>())
        if (!product->catalogRef) TryAdd(product);
    // Must follow the additions above, because CanAdd reads isForceEnabled from Idle rows.
    for (const Row& row : _products.Where(&StoreProductState::status, StoreProductStatus::Idle))
        _products.Remove(row.id());
}

bool StoreCatalogRules::CanStay(const Row& row) const {
    const Ref<StoreProductRef> product = row->productRef;
    return (row->isForceEnabled || _rules.conditionRules.IsMet(product->enableCondition)) &&
           !_rules.taskRules.IsCompleted(row->removeTask) && !IsPriceBlocked(product);
}

void StoreCatalogRules::ExpireProducts() {
    // Holds only while the time equals the recorded jump time, so ordinary updates skip both
    // corrections below.
    const bool isSetBack = _rules.gameState->clockState.jumpTime == _rules.utcTime();
    for (Row row : _products.Where(&StoreProductState::status, StoreProductStatus::Added)) {
        if (CanStay(row)) continue;
        if (isSetBack && _rules.utcTime() < row->creationDate) { // only a wrong date has offered it
            _products.Remove(row.id());
            continue;
        }
        row.Set(&StoreProductState::status, StoreProductStatus::Cooldown);
        row.Set(&StoreProductState::cooldownTask, _rules.taskRules.Start(row->productRef->cooldownTask));
    }
    // Runs after the loop above, so a cooldown task that is complete at once frees the product
    // within this update. An offer that is restored keeps its old tasks and creation date.
    for (Row row : _products.Where(&StoreProductState::status, StoreProductStatus::Cooldown))
        if (_rules.taskRules.IsCompleted(row->cooldownTask))
            _products.Remove(row.id());
        else if (isSetBack && CanStay(row)) // only a wrong date has ended the offer
            row.Set(&StoreProductState::status, StoreProductStatus::Added);
}

// Fills the free places with the first products that can be added.
void StoreCatalogRules::Roll(const StoreProductCatalogRef& catalog) {
    // A negative limit means no limit, as there are then as many places as products.
    int32_t remaining = catalog.limit < 0 ? catalog.products.Count() : catalog.limit;
    for (const Ref<StoreProductRef> product : catalog.products) remaining -= GetAvailableProductId(product).has_value();
    // Only a successful TryAdd takes a place, so products that can't be added are passed over.
    // With a limit of 3 and one product on offer, the next two that can be added are.
    for (const Ref<StoreProductRef> product : catalog.products)
        if (remaining > 0) remaining -= TryAdd(product);
}

// Fills the free places by drawing among the products that can be added.
void StoreCatalogRules::Roll(const StoreWeightedCatalogRef& catalog) {
    // With no limit, or more places than entries, there is nothing to draw for.
    if (catalog.limit < 0 || catalog.entries.Count() < catalog.limit) {
        for (const Ref<StoreCatalogEntryRef> entry : catalog.entries) TryAdd(entry->productRef);
        return;
    }
    int32_t remaining = catalog.limit;
    // A cooldown holds its place only if the catalogue says so. With a limit of 3, one product
    // offered and one on cooldown, 1 place is left with countLimitsWhileOnCooldown and 2 without.
    for (const Ref<StoreCatalogEntryRef> entry : catalog.entries)
        if (const Row row = Find(entry->productRef))
            remaining -= row->status == StoreProductStatus::Added ||
                         (row->status == StoreProductStatus::Cooldown && catalog.countLimitsWhileOnCooldown);
    if (remaining <= 0) return;

    // A copy, because entries are removed from it below and the record must stay as it is.
    List<Ref<StoreCatalogEntryRef>> candidates = catalog.entries.Clone();
    candidates.RemoveIf([this](auto entry) { return Find(entry->productRef) || !CanAdd(entry->productRef); });
    // Past this check there are more candidates than places, so the loop below can't run out of
    // entries to draw.
    if (remaining >= candidates.Count()) {
        for (const Ref<StoreCatalogEntryRef> entry : candidates) Add(entry->productRef);
        return;
    }
    for (; remaining > 0; remaining--) {
        const auto drawn =
            *_rules.Get<RandomizerRules>().RollItem(candidates, [](auto entry) { return entry->weight; });
        Add(drawn->productRef);
        // Without this, a later draw could pick the same product again.
        candidates.Remove(drawn);
    }
}

// A chain starts anew only when none of its products is on offer.
void StoreCatalogRules::Roll(const StoreChainCatalogRef& chain) {
    if (std::ranges::any_of(
            chain.products, [this](auto product) { return GetAvailableProductId(product).has_value(); }))
        return;
    // Both are needed to start: the condition must be met and the schedule must have a period at
    // the current time. Neither takes back products already offered.
    if (!_rules.conditionRules.IsMet(chain.startCondition) ||
        !ScheduleRules::GetPeriodRef(*chain.scheduleRef, _rules.utcTime()))
        return;
    // Each product is checked on its own, so one that is on cooldown or not enabled is left out
    // while the others go on offer.
    for (const Ref<StoreProductRef> product : chain.products) TryAdd(product);
}

} // namespace Kvd::Store::Rules
