#pragma once
#include "Collections/LinkedList.h"
#include "Types/Map.h"

namespace OrderedCollections::Internal {

// What OrderedDictionary and OrderedHashSet share: entries in the order in which they came, found by their key. Unlike
// in a Map or Set, one that was removed and comes again is the last.
template<class K, class Entry> class OrderedTable {
public:
    int32_t Count() const { return _entries.Count(); }
    bool Contains(const KeyView<K>& key) const { return _nodes.Contains(key); }

    bool Remove(const KeyView<K>& key) {
        const auto* found = _nodes.Find(key);
        if (!found) return false;
        const auto node = *found;
        _nodes.Remove(key);
        _entries.Remove(node);
        return true;
    }
    void Clear() {
        _nodes.Clear();
        _entries.Clear();
    }

    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

protected:
    Entry* Find(const KeyView<K>& key) const {
        const auto* node = _nodes.Find(key);
        return node ? &**node : nullptr;
    }
    void AddLast(K key, Entry entry) { _nodes.Add(std::move(key), _entries.AddLast(std::move(entry))); }

private:
    LinkedList<Entry> _entries;
    Map<K, typename LinkedList<Entry>::Node> _nodes;
};

} // namespace OrderedCollections::Internal
