#pragma once
#include "Mvvm/StreamVersion.h"
#include "Mvvm/ViewModelCollection.h"
#include "RxMvvm/ConnectedCollection.h"
#include "Streams/Combine.h"
#include "Streams/DescribeStreams.h"

namespace Jub::RxMvvm {

// What list controls and drop-downs see of a SelectionCollection: its items, and its "selectionIndex".
template<class T> class ShownCollection final : public Kvd::Mvvm::ViewModelCollection<T> {
public:
    ShownCollection(const ReadOnlyReactiveCollection<T>& items, const Observable<>& changes,
        const ReactiveProperty<int32_t>& selectionIndex)
        : Kvd::Mvvm::ViewModelCollection<T>([items](List<T>& shown) { shown.AddRange(items); },
              std::make_shared<Kvd::Mvvm::StreamVersion>(changes.Origin())),
          selectionIndex(selectionIndex) {}

    const ReactiveProperty<int32_t> selectionIndex;
};

// Items of which one can be selected: what list controls show. The selection is a place and stays where it is when
// items come and go; -1 is none. Copies are the same.
//
//     ReactiveCollection<Hint> _hints;            filled by the view model itself
//     SelectionCollection<Hint> hints{_hints};    what views see
template<class T> class SelectionCollection : public ConnectedCollection<T> {
public:
    explicit SelectionCollection(const ReadOnlyReactiveCollection<T>& items) : ConnectedCollection<T>(items, nullptr) {}
    explicit SelectionCollection(const ConnectedCollection<T>& items) : ConnectedCollection<T>(items) {}

    const ReactiveProperty<int32_t>& selectionIndex() const { return _selection->index; }

    // The items in the form that list views bind to.
    ShownCollection<T>& Shown() const {
        if (!_selection->shown) {
            const auto changes = Merge(this->ObserveReset(), Now(this->ObserveAdd()), Now(this->ObserveRemove()),
                Now(this->ObserveReplace()), Now(this->ObserveMove()));
            _selection->shown = std::make_shared<ShownCollection<T>>(*this, changes, selectionIndex());
        }
        return *_selection->shown;
    }

    // Index of the first item that passes the test, or -1.
    template<class F> int32_t FindIndex(F test) const {
        const T* found = std::find_if(this->begin(), this->end(), test);
        return found == this->end() ? -1 : static_cast<int32_t>(found - this->begin());
    }
    int32_t IndexOf(const T& item) const {
        return FindIndex([&](const T& other) { return other == item; });
    }

    // The selected item, again when it may be another one; T() when there is none.
    Observable<T> ObserveSelectedElement() const {
        return Merge(Now(selectionIndex()), Now(this->ObserveCountChanged()), Now(this->ObserveReplace()),
            Now(this->ObserveMove()))
            .Select([items = *this] { return items.ElementAt(items.selectionIndex().value()); });
    }
    // The item in one place, again whenever items change; T() when there is none.
    Observable<T> ObserveElementAt(int32_t index) const {
        return Merge(Now(this->ObserveCountChanged(true)), Now(this->ObserveReplace()), Now(this->ObserveMove()))
            .Select([items = *this, index] { return items.ElementAt(index); });
    }

private:
    template<class E> static Observable<> Now(const Observable<E>& changes) {
        return changes.Select([] { return Unit(); });
    }
    T ElementAt(int32_t index) const { return index >= 0 && index < this->Count() ? (*this)[index] : T(); }

    struct Selection {
        ReactiveProperty<int32_t> index{-1};
        std::shared_ptr<ShownCollection<T>> shown; // created at the first request
    };

    std::shared_ptr<Selection> _selection = std::make_shared<Selection>();
};

// An item made for each of those that a stream brings, as long as they stay; they are disposed when they go.
template<class Items, class F, class E = std::equal_to<>>
auto ToSelectionCollection(const Observable<Items>& source, F transform, E areEqual = {}) {
    const auto followed = Follow(source, std::move(areEqual));
    const auto made = Transform(followed, std::move(transform));
    const auto connection = std::make_shared<CompositeDisposable>();
    connection->Add(followed);
    connection->Add(made);
    return SelectionCollection(ConnectedCollection(made, connection));
}

template<class T> const Type& DescribeType(Tag<ShownCollection<T>>) {
    using Self = ShownCollection<T>;
    static const Type& type = TypeBuilder(FullName<Self>(), "ShownCollection", ClassShape<Self>())
                                  BASE(Kvd::Mvvm::ViewModelCollection<T>) PROPERTIES(selectionIndex)
                                      .Done();
    return type;
}
template<class T> const Type& DescribeType(Tag<SelectionCollection<T>>) {
    using Self = SelectionCollection<T>;
    static constexpr HolderOperations holder = {
        [](const void* self) -> void* { return &static_cast<const Self*>(self)->Shown(); }};
    static constexpr TypeShape shape =
        HolderShape<Self, ShownCollection<T>>(Kind::Shared, ValueOperationsOf<Self>, holder);
    static const Type& type = MakeType("SelectionCollection", shape);
    return type;
}

} // namespace Jub::RxMvvm
