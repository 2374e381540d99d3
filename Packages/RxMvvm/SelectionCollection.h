#pragma once
#include "RxMvvm/ConnectedCollection.h"
#include "Streams/Combine.h"

namespace Jub::RxMvvm {

// Items of which one can be selected: what list controls show. The selection is a place and stays where it is when
// items come and go; -1 is none. Copies are the same.
//
//     ReactiveCollection<Hint> _hints;            filled by the view model itself
//     SelectionCollection<Hint> hints{_hints};    what views see
template<class T> class SelectionCollection : public ConnectedCollection<T> {
public:
    explicit SelectionCollection(const ReadOnlyReactiveCollection<T>& items) : ConnectedCollection<T>(items, nullptr) {}
    explicit SelectionCollection(const ConnectedCollection<T>& items) : ConnectedCollection<T>(items) {}

    const ReactiveProperty<int32_t>& selectionIndex() const { return _selectionIndex; }

    // Of the first item that passes, or -1.
    template<class F> int32_t FindIndex(F test) const {
        const T* found = std::find_if(this->begin(), this->end(), test);
        return found == this->end() ? -1 : static_cast<int32_t>(found - this->begin());
    }
    int32_t IndexOf(const T& item) const {
        return FindIndex([&](const T& other) { return other == item; });
    }

    // The selected item, again when it may be another one; T() when there is none.
    Observable<T> ObserveSelectedElement() const {
        return Merge(Now(_selectionIndex), Now(this->ObserveCountChanged()), Now(this->ObserveReplace()),
            Now(this->ObserveMove()))
            .Select([items = *this] { return items.ElementAt(items._selectionIndex.value()); });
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

    ReactiveProperty<int32_t> _selectionIndex{-1};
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

} // namespace Jub::RxMvvm
