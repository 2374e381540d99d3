#pragma once
#include "RxMvvm/WagnerFischer.h"
#include "Streams/FirstError.h"
#include "Streams/ReactiveCollection.h"

namespace Jub::RxMvvm {

// A collection that may follow something else, until it is disposed or its last copy goes. It keeps its items then.
template<class T> class ConnectedCollection : public ReadOnlyReactiveCollection<T> {
public:
    ConnectedCollection(const ReadOnlyReactiveCollection<T>& items, std::shared_ptr<IDisposable> connection)
        : ReadOnlyReactiveCollection<T>(items), _connection(std::move(connection)) {}

    void Dispose() const {
        if (_connection) _connection->Dispose();
    }

private:
    std::shared_ptr<IDisposable> _connection;
};

template<class T> void Apply(const EditOperation& edit, const List<T>& items, ReactiveCollection<T>& content) {
    using enum EditOperation::Kind;
    if (edit.kind == Replace) content.Replace(edit.sourceIndex, items[edit.destIndex]);
    if (edit.kind == Insert) content.Insert(edit.sourceIndex, items[edit.destIndex]);
    if (edit.kind == Remove) content.RemoveAt(edit.sourceIndex);
}

// Lists that come as a whole, as one collection that reports only what has changed in it. Where too much has changed,
// it is cleared and filled again. An item that equals the new one in its place stays, the old one itself.
template<class Items, class E = std::equal_to<>> auto Follow(const Observable<Items>& source, E areEqual = {}) {
    using T = std::remove_cvref_t<decltype(*std::begin(std::declval<const Items&>()))>;
    static constexpr int32_t EditsLimit = 10;
    ReactiveCollection<T> content;
    const auto connection = std::make_shared<CompositeDisposable>();
    connection->Add(source.Subscribe([content, areEqual](const Items& latest) mutable {
        List<T> items;
        items.AddRange(latest);
        const auto edits = FindEditSequence(content.Count(), items.Count(),
            [&](int32_t a, int32_t b) { return areEqual(content[a], items[b]); }, EditsLimit);
        FirstError errors; // of subscribers to the changes
        if (!edits) {
            errors.Guard([&] { content.Clear(); });
            for (const T& item : items) errors.Guard([&] { content.Add(item); });
        } else {
            for (const auto& edit : *edits) errors.Guard([&] { Apply(edit, items, content); });
        }
        errors.Raise();
    }));
    return ConnectedCollection<T>(content, connection);
}

// Makes a comparison for Follow: two items are the same when their keys are.
template<class F> auto SameKey(F key) {
    return [key](const auto& a, const auto& b) { return std::invoke(key, a) == std::invoke(key, b); };
}

// Disposes the item if it can be disposed, and reports an error of that.
template<class T> void DisposeItem(T& item) {
    if constexpr (requires { item.Dispose(); })
        Guard([&] { item.Dispose(); });
    else if constexpr (requires { item->Dispose(); })
        if (item) Guard([&] { item->Dispose(); });
}

// Items that are disposed at the end of a block, whatever fails before.
template<class T> struct LeavingItems {
    ~LeavingItems() {
        for (T& item : items) DisposeItem(item);
    }

    List<T> items;
};

// An item for each of another collection, in step with it: the place of one that can't be made is T(), and the error is
// reported. Whatever leaves is disposed, if it can be; all is in the end.
template<class S, class F> auto Transform(const ReadOnlyReactiveCollection<S>& source, F transform) {
    using T = std::remove_cvref_t<std::invoke_result_t<F&, const S&>>;

    class Connection : public IDisposable {
    public:
        Connection(const ReadOnlyReactiveCollection<S>& source, F transform) : _transform(std::move(transform)) {
            for (const S& item : source) content.Add(Make(item));
            source.ObserveAdd().Subscribe([this](const auto& event) {
                content.Insert(event.index, Make(event.value));
            }).AddTo(_source);
            source.ObserveMove().Subscribe([this](const auto& event) {
                content.Move(event.oldIndex, event.newIndex);
            }).AddTo(_source);
            source.ObserveRemove()
                .Subscribe([this](const auto& event) {
                const LeavingItems<T> leaving{{content[event.index]}};
                content.RemoveAt(event.index);
            }).AddTo(_source);
            source.ObserveReplace()
                .Subscribe([this](const auto& event) {
                T item = content[event.index];
                DisposeItem(item);
                content.Replace(event.index, Make(event.newValue));
            }).AddTo(_source);
            source.ObserveReset()
                .Subscribe([this] {
                LeavingItems<T> leaving;
                leaving.items.AddRange(content);
                content.Clear();
            }).AddTo(_source);
        }
        ~Connection() override { Dispose(); }

        void Dispose() override {
            if (_source.IsDisposed()) return;
            _source.Dispose();
            for (T item : content) DisposeItem(item);
            content.Dispose();
        }

        ReactiveCollection<T> content;

    private:
        T Make(const S& from) {
            T item{};
            Guard([&] { item = _transform(from); });
            return item;
        }

        F _transform;
        CompositeDisposable _source;
    };

    const auto connection = std::make_shared<Connection>(source, std::move(transform));
    return ConnectedCollection<T>(connection->content, connection);
}

} // namespace Jub::RxMvvm
