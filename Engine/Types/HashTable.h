#pragma once
#include "Types/ContainerBase.h"
#include "Types/Exception.h"

namespace Engine {

// A key to look for, with its hash.
template<class K> struct KeyView {
    const K& key;
    uint32_t hash;

    KeyView(const K& key) : key(key), hash(Hasher<K>()(key)) {}
    bool operator==(const K& other) const { return key == other; }
};

// Lets a string view find a String without allocating one.
template<> struct KeyView<String> {
    std::string_view key;
    uint32_t hash;

    KeyView(const String& key) : key(key), hash(key.Hash()) {}
    KeyView(std::string_view key) : key(key.data() ? key : ""), hash(HashBytes(key)) {}
    template<TextLike T> KeyView(const T& key) : KeyView(std::string_view(key)) {}
    bool operator==(const String& other) const {
        const std::string_view text = other;
        if (text.data() == key.data()) return text.size() == key.size();
        return text.data() && key.data() && text == key;
    }
};

// How a key is shown in an error: absent when it has no text.
template<class K> String KeyText(const K& key) {
    if constexpr (std::convertible_to<K, std::string_view>)
        return std::string_view(key);
    else if constexpr (std::is_enum_v<K> || std::is_integral_v<K>)
        return std::to_string(static_cast<int64_t>(key));
    else if constexpr (requires { key.id; })
        return KeyText(key.id);
    else
        return {};
}

// The untyped part of Map and Set. Entries lie in an array in order of insertion; freed places are reused, the last
// freed first. Slots index them by hash.
class HashIndex : public ContainerBase {
public:
    HashIndex() = default;
    HashIndex(const HashIndex&) = delete;
    HashIndex& operator=(const HashIndex&) = delete;

protected:
    friend class ItemWalk;

    struct Slot {
        uint32_t hash;
        int32_t index; // -1 in an empty slot
    };

    ~HashIndex() { ::operator delete(_slots); }

    // The first index from here on that holds an entry, or _top.
    int32_t SkipVacant(int32_t index) const { return _count == _top ? index : FindOccupied(index); }

    // The capacity to take for one more entry, or 0 when there is room.
    int64_t GrownCapacity() const;
    // Allocates new slots and entries; the caller moves the entries. Returns the old allocation.
    void* Resize(int64_t capacity, size_t entrySize);
    // Where the next entry goes.
    int32_t NextIndex() const { return _vacant >= 0 ? _vacant : _top; }
    // Records that an entry with this hash is there now.
    void Occupy(uint32_t hash);
    // Frees the entry of a slot, and returns its index.
    int32_t Vacate(uint32_t slot);
    void VacateAll();
    void Swap(HashIndex& other) noexcept;

    [[noreturn]] static void ThrowChanged();
    [[noreturn]] static void ThrowMissing(const String& key);
    [[noreturn]] static void ThrowDuplicate(const String& key);

    Slot* _slots = nullptr; // before the entries, in the same memory
    int32_t _top = 0;
    uint32_t _mask = 0, _version = 0;

private:
    static constexpr int32_t Occupied = -2;

    int32_t FindOccupied(int32_t index) const;
    void Insert(Slot slot);

    // For each index, the one that was vacated before it, or -1; Occupied while it holds an entry. Lies behind the
    // slots in the same memory.
    int32_t* _next = nullptr;
    int32_t _vacant = -1;
};

// Adding or removing while a loop walks the entries is an error.
template<class K, class Entry> class HashTable : public HashIndex {
public:
    HashTable() = default;
    HashTable(std::nullptr_t) { _capacity = Absent; }
    HashTable(HashTable&& other) noexcept { Swap(other); }
    HashTable& operator=(HashTable&& other) noexcept {
        HashTable taken(std::move(other));
        Swap(taken);
        return *this;
    }
    ~HashTable() { DestroyEntries(); }

    bool Contains(const KeyView<K>& key) const { return Find(key); }

    bool Remove(const KeyView<K>& key) {
        const int32_t slot = FindSlot(key);
        if (slot < 0) return false;
        Entry* entry = Entries() + Vacate(slot);
        // Moved out first, since its destructor may change this table.
        [[maybe_unused]] const Entry removed = std::move(*entry);
        entry->~Entry();
        return true;
    }

    void Clear() {
        DestroyEntries();
        VacateAll();
    }

    // Allocates room for this many entries.
    void Reserve(int32_t count) {
        if (count > _capacity) Resize(count);
    }

protected:
    template<class E> class Walk {
    public:
        using value_type = std::remove_cvref_t<decltype(std::declval<E&>().Item())>;
        using difference_type = ptrdiff_t;

        Walk() = default;
        Walk(const HashTable& table, int32_t index)
            : _table(&table), _index(table.SkipVacant(index)), _version(table._version) {}

        decltype(auto) operator*() const { return static_cast<E&>(_table->Entries()[_index]).Item(); }
        auto* operator->() const { return &**this; }
        Walk& operator++() {
            if (_version != _table->_version) ThrowChanged();
            _index = _table->SkipVacant(_index + 1);
            return *this;
        }
        Walk operator++(int) {
            Walk before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Walk& other) const { return _index == other._index; }

    private:
        const HashTable* _table = nullptr;
        int32_t _index = 0;
        uint32_t _version = 0;
    };

    Entry* Entries() const { return static_cast<Entry*>(_items); }

    Entry* Find(const KeyView<K>& key) const {
        const int32_t slot = FindSlot(key);
        return slot < 0 ? nullptr : Entries() + _slots[slot].index;
    }

    // The entry made from the arguments, whose key is not there yet.
    template<class... A> Entry& AddEntry(A&&... arguments) {
        if (const int64_t capacity = GrownCapacity()) Resize(capacity);
        Entry* entry = new (Entries() + NextIndex()) Entry{std::forward<A>(arguments)...};
        Occupy(Hasher<K>()(entry->key));
        return *entry;
    }

private:
    int32_t FindSlot(const KeyView<K>& key) const {
        if (_count == 0) return -1;
        for (uint32_t i = key.hash & _mask;; i = (i + 1) & _mask) {
            const Slot slot = _slots[i];
            if (slot.index < 0) return -1;
            if (slot.hash == key.hash && key == Entries()[slot.index].key) return i;
        }
    }

    void DestroyEntries() {
        for (int32_t index = SkipVacant(0); index < _top; index = SkipVacant(index + 1)) Entries()[index].~Entry();
    }
    void Resize(int64_t capacity) {
        static_assert(alignof(Entry) <= __STDCPP_DEFAULT_NEW_ALIGNMENT__);
        Entry* from = Entries();
        void* before = HashIndex::Resize(capacity, sizeof(Entry));
        for (int32_t index = SkipVacant(0); index < _top; index = SkipVacant(index + 1)) {
            new (Entries() + index) Entry(std::move(from[index]));
            from[index].~Entry();
        }
        ::operator delete(before);
    }
};

} // namespace Engine
