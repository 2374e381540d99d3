#pragma once
#include "Records/Inventory.h"
#include "Rules/ByClass.h"
#include "Rules/Inventory/InventoryGiveReporter.h"

namespace Kvd::Inventory::Rules {

using Reference::InventoryItems;

// Gives and takes the items of one class. Most can only be given.
template<class T> class IInventoryStorage {
public:
    // Reports what was really added. Grants that follow from this one go to the same reporter.
    virtual void Give(const T& item, int64_t count, InventoryGiveReporter& reporter) = 0;

    virtual bool CanTake(const T&, int64_t) const { return false; }
    virtual void FillDetailedTakeReport(const T&, int64_t, InventoryTakeReport& report) const { report.NotSupported(); }
    // An error when it can't.
    virtual void Take(const T& item, int64_t) {
        throw NotSupportedException("Nobody can take " + ToText(static_cast<const EntityRef&>(item)));
    }

protected:
    ~IInventoryStorage() = default;
};

// All that a player can have, wherever it is kept. Where that is, the rules of each feature say:
//
//     inventory.Add<CurrencyRef>(*this);
//     inventory.Add<ExtraDailyBonusRewardRef>([this](const auto& item, int64_t count, auto& reporter) { ... });
//
// A grant may lead to further ones, even to commands: code that gives must keep no list that a nested call could use
// again.
class InventoryRules {
public:
    bool CanTake(Ref<InventoryRef> item, int64_t count) const;
    bool CanTake(const InventoryItemsPrice& price) const;
    // What is missing.
    void FillDetailedTakeReport(const InventoryItemsPrice& price, InventoryTakeReport& report) const;
    // Throws, and takes nothing, when any of it can't be taken.
    void Take(const InventoryItemsPrice& price);

    // Gives the rewards in the order of the items' ids.
    InventoryGiveReport Give(const InventoryRewards& rewards);
    void Give(const InventoryRewards& rewards, InventoryGiveReporter& reporter);
    // Gives `count` times the rewards in place of an item that the player already owns, and reports them as such.
    void GiveSubstitution(const InventoryRewards& rewards, int64_t count, InventoryGiveReporter& reporter);

    // Gives what counts above 0 and takes what counts below.
    bool CanApply(const InventoryItems& items) const;
    void Apply(const InventoryItems& items);

    // Registers the storage of a class. It also serves derived classes without a storage of their own.
    template<class T> void Add(IInventoryStorage<T>& storage) {
        Add(TypeOf<T>(), std::make_unique<Adapter<T>>(storage));
    }
    // Registers how to give items of a class that can't be taken.
    template<class T, class F> requires std::invocable<F, const T&, int64_t, InventoryGiveReporter&>
    void Add(F give) {
        Add(TypeOf<T>(), std::make_unique<Giver<T, F>>(std::move(give)));
    }

private:
    using Storage = IInventoryStorage<InventoryRef>;

    template<class T> struct Adapter final : Storage {
        explicit Adapter(IInventoryStorage<T>& storage) : storage(storage) {}

        void Give(const InventoryRef& item, int64_t count, InventoryGiveReporter& reporter) override {
            storage.Give(static_cast<const T&>(item), count, reporter);
        }
        bool CanTake(const InventoryRef& item, int64_t count) const override {
            return storage.CanTake(static_cast<const T&>(item), count);
        }
        void FillDetailedTakeReport(
            const InventoryRef& item, int64_t count, InventoryTakeReport& report) const override {
            storage.FillDetailedTakeReport(static_cast<const T&>(item), count, report);
        }
        void Take(const InventoryRef& item, int64_t count) override {
            storage.Take(static_cast<const T&>(item), count);
        }

        IInventoryStorage<T>& storage;
    };
    template<class T, class F> struct Giver final : Storage {
        explicit Giver(F give) : give(std::move(give)) {}

        void Give(const InventoryRef& item, int64_t count, InventoryGiveReporter& reporter) override {
            give(static_cast<const T&>(item), count, reporter);
        }

        F give;
    };

    void Add(const Type& type, std::shared_ptr<Storage> storage);
    Storage& StorageOf(Ref<InventoryRef> item) const;

    Meta::ByClass<std::shared_ptr<Storage>> _storages;
    int32_t _depth = 0;
};

} // namespace Kvd::Inventory::Rules

using Kvd::Inventory::Rules::IInventoryStorage;
using Kvd::Inventory::Rules::InventoryRules;
