#pragma once
#include "Mvvm/CollectionAdapter.h"
#include "Mvvm/ComparisonBuilder.h"
#include "Mvvm/Versioned.h"

namespace Kvd::Mvvm {

// The items that a view model lets a list show: asked for again when a version has changed, filtered and sorted.
// Controls are notified only of the items that come and go, and keep the views of the others.
//
//     _heroes = ViewModelCollection<std::shared_ptr<IHeroViewModel>>::Create(
//         [this] { return _rules->GetHeroes(); }, [this](HeroId id) { return _factory->GetHero(id); }, versions);
//
// Without versions it asks again at each update by a list control.
template<class T> class ViewModelCollection : public CollectionAdapter, public IVersioned {
public:
    using Filter = std::function<bool(const T&)>;

    // Items as a function gives them.
    template<std::invocable G>
    static std::shared_ptr<ViewModelCollection> Create(G getter, VersionSource versions = {}) {
        return std::make_shared<ViewModelCollection>(
            [getter = std::move(getter)](List<T>& items) { items.AddRange(getter()); }, std::move(versions));
    }
    // Made of models: one for each, which stays as long as the model does.
    template<std::invocable G, class C, class E = std::equal_to<>> requires(!std::convertible_to<C, VersionSource>)
    static std::shared_ptr<ViewModelCollection> Create(
        G getter, C converter, VersionSource versions = {}, E areEqual = {}) {
        using Model = std::remove_cvref_t<decltype(*std::begin(getter()))>;
        struct Known {
            List<Model> models;
            List<T> items;
        };
        return std::make_shared<ViewModelCollection>(
            [getter = std::move(getter), converter = std::move(converter), areEqual = std::move(areEqual),
                known = std::make_shared<Known>()](List<T>& items) {
            Known now;
            now.models.AddRange(getter());
            int32_t old = 0;
            const auto keepUntil = [&](int32_t end) {
                for (; old < end; old++) now.items.Add(known->items[old]);
            };
            const auto areSame = [&](int32_t a, int32_t b) { return areEqual(known->models[a], now.models[b]); };
            for (const EditOperation& edit : Diff(known->models.Count(), now.models.Count(), areSame)) {
                keepUntil(edit.originalIndex);
                if (edit.kind == EditOperation::Kind::Insert)
                    now.items.Add(converter(now.models[edit.modifiedIndex]));
                else
                    old++;
            }
            keepUntil(known->items.Count());
            *known = std::move(now);
            items.AddRange(known->items);
        },
            std::move(versions));
    }
    // One that never has any.
    static const std::shared_ptr<ViewModelCollection>& Empty() {
        static const auto empty = Create([] { return List<T>(); }, Versioned::immutable);
        return empty;
    }

    ViewModelCollection(std::function<void(List<T>& items)> request, VersionSource versions)
        : _request(std::move(request)), _isVersioned(versions), _versions(std::move(versions)) {}

    // Sets which items are shown; an empty filter shows all.
    void filter(Filter filter) {
        _filter = std::move(filter);
        _isArranged = false;
    }
    // Sets the order of the items. Equal items, and all items without a comparison, keep the order in which they come.
    void sortingComparison(Comparison<T> comparison) {
        _comparison = std::move(comparison);
        _isArranged = false;
    }

    int32_t Count() const override { return Items().Count(); }
    const T& operator[](int32_t index) const { return Items()[index]; }
    const T* begin() const { return Items().begin(); }
    const T* end() const { return Items().end(); }

    Any GetItem(int32_t index) const override { return _items[index]; }
    int32_t IndexOf(const Any& item) const override {
        const T* wanted = item.As<T>();
        return wanted ? Items().IndexOf(*wanted) : -1;
    }
    int32_t version() const override {
        Items();
        return _version + _versions.version();
    }
    void Update() override {
        if (!_isVersioned && !IsReplaying()) _isRequested = false;
        Items();
    }

private:
    // The items, brought up to date first.
    const List<T>& Items() const {
        if (IsReplaying()) return _items;
        _versions.Update([this] { _isRequested = false; });
        if (!_isRequested) {
            List<T> items;
            _request(items);
            _raw = std::move(items);
            _isRequested = true;
            _isArranged = false;
        }
        if (!_isArranged) Arrange();
        return _items;
    }

    void Arrange() const {
        List<T> items;
        for (const T& item : _raw)
            if (!_filter || _filter(item)) items.Add(item);
        if (_comparison) items.Sort([this](const T& a, const T& b) { return _comparison(a, b) < 0; });
        _isArranged = true;
        const auto edits =
            Diff(_items.Count(), items.Count(), [&](int32_t old, int32_t now) { return _items[old] == items[now]; });
        if (!edits.empty()) _version++;
        Replay(edits, [&](const EditOperation& edit, int32_t index) {
            if (edit.kind == EditOperation::Kind::Insert)
                _items.Insert(index, items[edit.modifiedIndex]);
            else
                _items.RemoveAt(index);
        });
    }

    std::function<void(List<T>& items)> _request;
    Filter _filter;
    Comparison<T> _comparison;
    bool _isVersioned;
    // All below follows from what the functions above say.
    mutable VersionTracker _versions;
    mutable bool _isRequested = false, _isArranged = false;
    mutable int32_t _version = 0;
    mutable List<T> _raw, _items;
};

template<class T> const Type& DescribeType(Tag<ViewModelCollection<T>>) {
    using Self = ViewModelCollection<T>;
    TypeShape shape = ClassShape<Self>();
    shape.element = &TypeOf<T>;
    static const Type& type = TypeBuilder(FullName<Self>(), "ViewModelCollection", shape)
                                  INTERFACES(CollectionAdapter, IVersioned) PROPERTIES(Count)
                                      .Done();
    return type;
}

// The items of another collection, in a view of their own: filtered or sorted without touching that one. It follows the
// versions of a collection that has some.
template<class C> auto GetViewModelCollectionFrom(std::shared_ptr<C> collection) {
    using T = std::remove_cvref_t<decltype(*collection->begin())>;
    VersionSource versions;
    if constexpr (std::derived_from<C, IVersioned>) versions = collection;
    return ViewModelCollection<T>::Create([collection]() -> const C& { return *collection; }, versions);
}
template<class C, class F> auto ToFiltered(std::shared_ptr<C> collection, F filter) {
    auto filtered = GetViewModelCollectionFrom(std::move(collection));
    filtered->filter(std::move(filter));
    return filtered;
}
template<class C, class F> auto ToSorted(std::shared_ptr<C> collection, F comparison) {
    auto sorted = GetViewModelCollectionFrom(std::move(collection));
    sorted->sortingComparison(std::move(comparison));
    return sorted;
}

} // namespace Kvd::Mvvm
