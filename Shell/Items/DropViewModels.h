#pragma once
#include "DI/OwnScope.h"
#include "Records/RandomDrops.h"
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Features::Drop::Presentation {

// A box that gives items by chance.
class RandomDropViewModel final : public IInventoryItemViewModel {
public:
    RandomDropViewModel(Ref<RandomDropCollectionRef> box, OwnScope scope)
        : randomDropCollectionRef(box), _scope(scope) {}

    int32_t version() const override { return 0; }
    Ref<InventoryRef> inventoryRef() const override { return randomDropCollectionRef; }

    bool containsSuperiorGrade() const;
    // Opens the list of its items and their chances.
    void ShowDropInfo() const;
    // Opens the details of the equipment that the box advertises.
    void ShowEquipmentInfo() const;

    const Ref<RandomDropCollectionRef> randomDropCollectionRef;

private:
    const OwnScope _scope;
};
DESCRIBED(RandomDropViewModel)

// A box that gives each of its items once.
class RandomDropQueueViewModel final : public IInventoryItemViewModel {
public:
    RandomDropQueueViewModel(Ref<RandomDropQueueRef> box, OwnScope scope) : randomDropQueueRef(box), _scope(scope) {}

    int32_t version() const override { return 0; }
    Ref<InventoryRef> inventoryRef() const override { return randomDropQueueRef; }

    bool containsSuperiorGrade() const;
    void ShowDropInfo() const;

    const Ref<RandomDropQueueRef> randomDropQueueRef;

private:
    const OwnScope _scope;
};
DESCRIBED(RandomDropQueueViewModel)

// How many boxes are left until a drop is sure.
class PityCounterViewModel final : public Mvvm::IVersioned {
public:
    PityCounterViewModel(Ref<PityCounterRef> counter, std::shared_ptr<MetaModel> meta)
        : pityCounterRef(counter), _meta(std::move(meta)) {}

    int32_t version() const override { return _meta->version(); }
    // Returns its own name, or else that of the item or rarity that the counter promises, if any.
    LocalizedStringId nameLid() const;
    bool isPityReady() const;
    int32_t countLeft() const;

    const Ref<PityCounterRef> pityCounterRef;
    LocalizedStringId ownNameLid;

private:
    const std::shared_ptr<MetaModel> _meta;
};
DESCRIBED(PityCounterViewModel)

struct PityCounterViewModelFactory : std::function<std::shared_ptr<PityCounterViewModel>(Ref<PityCounterRef>)> {
    using function::function;
};

} // namespace Kvd::Features::Drop::Presentation

using Kvd::Features::Drop::Presentation::PityCounterViewModel;
using Kvd::Features::Drop::Presentation::PityCounterViewModelFactory;
using Kvd::Features::Drop::Presentation::RandomDropQueueViewModel;
using Kvd::Features::Drop::Presentation::RandomDropViewModel;
