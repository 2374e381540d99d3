#pragma once
#include "Streams/FirstError.h"
#include "Streams/ReactiveProperty.h"
#include "Types/List.h"

namespace Engine {

template<class T> struct CollectionAddEvent {
    int32_t index;
    T value;
};
template<class T> struct CollectionRemoveEvent {
    int32_t index;
    T value;
};
template<class T> struct CollectionReplaceEvent {
    int32_t index;
    T oldValue, newValue;
};
template<class T> struct CollectionMoveEvent {
    int32_t oldIndex, newIndex;
    T value;
};

// A list that emits each change after it was made. Copies are the same collection. A subscriber should not change it:
// later subscribers would get the changes out of order.
template<class T> class ReadOnlyReactiveCollection {
public:
    using Item = T;

    int32_t Count() const { return _content->items.Count(); }
    const T& operator[](int32_t index) const { return _content->items[index]; }
    const T* begin() const { return _content->items.begin(); }
    const T* end() const { return _content->items.end(); }

    Observable<CollectionAddEvent<T>> ObserveAdd() const { return _content->added; }
    Observable<CollectionRemoveEvent<T>> ObserveRemove() const { return _content->removed; }
    Observable<CollectionReplaceEvent<T>> ObserveReplace() const { return _content->replaced; }
    Observable<CollectionMoveEvent<T>> ObserveMove() const { return _content->moved; }
    Observable<> ObserveReset() const { return _content->reset; }
    Observable<int32_t> ObserveCountChanged(bool tellsCurrent = false) const {
        return tellsCurrent ? _content->count : _content->count.Skip(1);
    }

protected:
    struct Content {
        List<T> items;
        Subject<CollectionAddEvent<T>> added;
        Subject<CollectionRemoveEvent<T>> removed;
        Subject<CollectionReplaceEvent<T>> replaced;
        Subject<CollectionMoveEvent<T>> moved;
        Subject<> reset;
        ReactiveProperty<int32_t> count;
    };

    std::shared_ptr<Content> _content = std::make_shared<Content>();
};

template<class T> class ReactiveCollection : public ReadOnlyReactiveCollection<T> {
public:
    ReactiveCollection() = default;
    explicit ReactiveCollection(List<T> items) {
        this->_content->items = std::move(items);
        this->_content->count.value(this->Count());
    }

    void Add(T item) { Insert(this->Count(), std::move(item)); }
    void Insert(int32_t index, T item) {
        this->_content->items.Insert(index, item);
        TellWithCount([&](auto& content) { content.added.OnNext({index, std::move(item)}); });
    }
    void RemoveAt(int32_t index) {
        T item = this->_content->items[index];
        this->_content->items.RemoveAt(index);
        TellWithCount([&](auto& content) { content.removed.OnNext({index, std::move(item)}); });
    }
    bool Remove(const T& item) {
        const int32_t index = this->_content->items.IndexOf(item);
        if (index >= 0) RemoveAt(index);
        return index >= 0;
    }
    void Replace(int32_t index, T item) {
        T old = std::exchange(this->_content->items[index], item);
        this->_content->replaced.OnNext({index, std::move(old), std::move(item)});
    }
    void Move(int32_t oldIndex, int32_t newIndex) {
        List<T>& items = this->_content->items;
        T item = items[oldIndex];
        if (oldIndex < newIndex)
            std::rotate(&items[oldIndex], &items[oldIndex] + 1, &items[newIndex] + 1);
        else
            std::rotate(&items[newIndex], &items[oldIndex], &items[oldIndex] + 1);
        this->_content->moved.OnNext({oldIndex, newIndex, std::move(item)});
    }
    // Emits a reset even when it was empty.
    void Clear() {
        this->_content->items.Clear();
        TellWithCount([](auto& content) { content.reset.OnNext(); });
    }

    // Ends its streams, and keeps the items.
    void Dispose() {
        const auto content = this->_content;
        content->added.Dispose();
        content->removed.Dispose();
        content->replaced.Dispose();
        content->moved.Dispose();
        content->reset.Dispose();
        content->count.Dispose();
    }

private:
    template<class F> void TellWithCount(F tell) {
        const auto content = this->_content; // a subscriber may destroy this
        FirstError errors;
        errors.Guard([&] { tell(*content); });
        errors.Guard([&] { content->count.value(content->items.Count()); });
        errors.Raise();
    }
};

} // namespace Engine
