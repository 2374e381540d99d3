#include "Mvvm/ValueConverter.h"
#include "Mvvm/ViewModelCollection.h"

namespace Kvd::Heroes::Presentation {

using Collection = std::shared_ptr<Mvvm::CollectionAdapter>;

static int32_t CountOf(const Collection& items) { return items ? items->Count() : 0; }

// Returns whether there are fewer items than `count`, or with `moreThan` more.
struct EnumerableCountBoolConverter : Mvvm::SourceToTargetConverter<Collection, bool> {
    int32_t count = 0;
    bool moreThan = false;

    bool From(const Collection& items, const Mvvm::BindingContext&) override {
        return moreThan ? CountOf(items) > count : CountOf(items) < count;
    }
};
DESCRIBED(EnumerableCountBoolConverter)
DESCRIBE(EnumerableCountBoolConverter, BASE(Mvvm::ValueConverter) FIELDS(count, moreThan))

// The same, and with `orEquals` also true for exactly `count` items. Not used by the game.
struct CollectionCountBoolConverter final : EnumerableCountBoolConverter {
    bool orEquals = false;

    bool From(const Collection& items, const Mvvm::BindingContext& context) override {
        return (orEquals && CountOf(items) == count) || EnumerableCountBoolConverter::From(items, context);
    }
};
DESCRIBE(CollectionCountBoolConverter, BASE(EnumerableCountBoolConverter) FIELDS(orEquals))

// Returns a collection that follows the first `count` items. Not used by the game.
struct EnumerableCountLimitConverter final : Mvvm::SourceToTargetConverter<Collection, Collection> {
    int32_t count = 0;

    Collection From(const Collection& items, const Mvvm::BindingContext&) override {
        return Mvvm::ViewModelCollection<Any>::Create([items, limit = count] {
            if (items) items->Update();
            List<Any> first;
            for (int32_t i = 0; i < std::min(limit, CountOf(items)); i++) first.Add(items->GetItem(i));
            return first;
        });
    }
};
DESCRIBE(EnumerableCountLimitConverter, BASE(Mvvm::ValueConverter) FIELDS(count))

} // namespace Kvd::Heroes::Presentation
