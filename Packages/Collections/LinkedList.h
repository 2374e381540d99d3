#pragma once
#include <list>

namespace OrderedCollections::Internal {

[[noreturn]] void ThrowListChanged();
[[noreturn]] void ThrowListEmpty();

// Items in a row, each of which can be taken out at once. The memory of some waits for those to come. Adding or
// removing while a loop walks the items is an error.
template<class T> class LinkedList {
public:
    using Node = typename std::list<T>::iterator;

    static constexpr size_t MostSpare = 150;

    LinkedList() = default;
    LinkedList(LinkedList&&) = default;
    LinkedList& operator=(LinkedList&&) = default;

    int32_t Count() const { return static_cast<int32_t>(_items.size()); }

    // Nodes lead to their neighbours, and to None behind the last one. They are None when there is no such item.
    Node First() { return _items.begin(); }
    Node Last() { return _items.empty() ? None() : std::prev(_items.end()); }
    Node None() { return _items.end(); }
    Node Find(const T& item) { return std::find(_items.begin(), _items.end(), item); }
    Node FindLast(const T& item) {
        const auto last = std::find(_items.rbegin(), _items.rend(), item);
        return last == _items.rend() ? None() : std::prev(last.base());
    }
    bool Contains(const T& item) const { return std::find(_items.begin(), _items.end(), item) != _items.end(); }

    Node AddFirst(T item) { return AddBefore(_items.begin(), std::move(item)); }
    Node AddLast(T item) { return AddBefore(_items.end(), std::move(item)); }
    Node AddAfter(Node node, T item) { return AddBefore(std::next(node), std::move(item)); }
    Node AddBefore(Node next, T item) {
        _version++;
        if (_spare.empty()) return _items.insert(next, std::move(item));
        const Node node = _spare.begin();
        *node = std::move(item);
        _items.splice(next, _spare, node);
        return node;
    }

    void Remove(Node node) {
        _version++;
        // Its end may change this very list.
        [[maybe_unused]] const T removed = std::exchange(*node, T());
        if (_spare.size() < MostSpare)
            _spare.splice(_spare.begin(), _items, node);
        else
            _items.erase(node);
    }
    // The first one that is equal; false without one.
    bool Remove(const T& item) {
        const Node node = Find(item);
        if (node == None()) return false;
        Remove(node);
        return true;
    }
    void RemoveFirst() { Remove(CheckNotEmpty(_items.begin())); }
    void RemoveLast() { Remove(std::prev(CheckNotEmpty(_items.end()))); }
    void Clear() {
        while (!_items.empty()) RemoveLast();
    }

    class Walk {
    public:
        using value_type = T;
        using difference_type = ptrdiff_t;

        Walk() = default;
        Walk(const LinkedList& list, typename std::list<T>::const_iterator node)
            : _list(&list), _node(node), _version(list._version) {}

        const T& operator*() const { return *_node; }
        Walk& operator++() {
            if (_version != _list->_version) ThrowListChanged();
            ++_node;
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(const Walk& other) const { return _node == other._node; }

    private:
        const LinkedList* _list = nullptr;
        typename std::list<T>::const_iterator _node;
        uint32_t _version = 0;
    };

    Walk begin() const { return Walk(*this, _items.begin()); }
    Walk end() const { return Walk(*this, _items.end()); }

private:
    Node CheckNotEmpty(Node node) const {
        if (_items.empty()) ThrowListEmpty();
        return node;
    }

    std::list<T> _items, _spare;
    uint32_t _version = 0;
};

} // namespace OrderedCollections::Internal
