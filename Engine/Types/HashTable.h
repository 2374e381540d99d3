#pragma once
#include "Types/Exception.h"

namespace Engine {

// A key to look for, with its hash.
template<class K> struct KeyView {
    const K& key;
    uint32_t hash;

    KeyView(const K& key) : key(key), hash(Hasher<K>()(key)) {}
    bool operator==(const K& other) const { return key == other; }
    String Text() const {
        if constexpr (std::is_integral_v<K>)
            return std::to_string(key);
        else
            return "";
    }
};

// Text finds a String without becoming one.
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
    String Text() const { return key; }
};

// What Map and Set share. Entries stand in a row in the order in which they came; a place that was vacated is filled
// again, the last vacated first. An index of slots finds them. Adding or removing while a loop walks the entries is an
// error.
template<class K, class Entry> class HashTable {
public:
    HashTable() = default;
    HashTable(std::nullptr_t) : _capacity(Absent) {}
    HashTable(HashTable&& other) noexcept { Swap(other); }
    HashTable& operator=(HashTable&& other) noexcept {
        HashTable taken(std::move(other));
        Swap(taken);
        _version++;
        return *this;
    }
    ~HashTable() { Free(); }

    bool IsNull() const { return _capacity == Absent; }
    bool IsEmpty() const { return _count == 0; }
    int32_t Count() const { return _count; }
    bool Contains(const KeyView<K>& key) const { return FindPlace(key) >= 0; }

    bool Remove(const KeyView<K>& key) {
        const int32_t slot = FindSlot(key);
        if (slot < 0) return false;
        const int32_t place = _slots[slot].place;
        FreeSlot(static_cast<uint32_t>(slot));
        if (!_vacant) _vacant = std::make_unique<Vacant>();
        _vacant->Add(place, _top);
        _count--;
        _version++;
        std::destroy_at(_entries + place);
        return true;
    }

    void Clear() {
        if (IsNull()) throw NullReferenceException();
        DestroyEntries();
        for (uint32_t i = 0; _slots && i <= _mask; i++) _slots[i].place = -1;
        _vacant.reset();
        _top = _count = 0;
        _version++;
    }

    // Makes room, so that this many entries need no further memory.
    void Reserve(int32_t count) {
        if (IsNull()) throw NullReferenceException();
        if (count > _capacity) Resize(count);
    }

    friend bool operator==(const HashTable& table, std::nullptr_t) { return table.IsNull(); }

protected:
    static constexpr int32_t Absent = -1;

    template<class E> class Walk {
    public:
        using value_type = std::remove_cvref_t<decltype(std::declval<E&>().Item())>;
        using difference_type = ptrdiff_t;

        Walk() = default;
        Walk(const HashTable& table, int32_t place) : _table(&table), _place(place), _version(table._version) {
            SkipVacant();
        }

        decltype(auto) operator*() const { return static_cast<E&>(_table->_entries[_place]).Item(); }
        auto* operator->() const { return &**this; }
        Walk& operator++() {
            if (_version != _table->_version)
                throw InvalidOperationException("The collection was changed while it was walked.");
            _place++;
            SkipVacant();
            return *this;
        }
        Walk operator++(int) {
            Walk before = *this;
            ++*this;
            return before;
        }
        bool operator==(const Walk& other) const { return _place == other._place; }

    private:
        void SkipVacant() {
            while (_place < _table->_top && _table->IsVacant(_place)) _place++;
        }

        const HashTable* _table = nullptr;
        int32_t _place = 0;
        uint32_t _version = 0;
    };

    int32_t Top() const { return _top; }

    int32_t FindPlace(const KeyView<K>& key) const {
        const int32_t slot = FindSlot(key);
        return slot < 0 ? -1 : _slots[slot].place;
    }

    // The entry made from the arguments; a key that is there already is an error.
    template<class... A> Entry& AddEntry(uint32_t hash, A&&... arguments) {
        if (IsNull()) throw NullReferenceException();
        const bool refill = _vacant && !_vacant->places.empty();
        if (!refill && _top == _capacity) Resize(std::max<int64_t>(int64_t{_capacity} * 2, 4));
        const int32_t place = refill ? _vacant->Take() : _top++;
        _count++;
        _version++;
        TakeSlot(hash, place);
        return *new (_entries + place) Entry{std::forward<A>(arguments)...};
    }

    void Swap(HashTable& other) noexcept {
        std::swap(_entries, other._entries);
        std::swap(_slots, other._slots);
        std::swap(_vacant, other._vacant);
        std::swap(_top, other._top);
        std::swap(_count, other._count);
        std::swap(_capacity, other._capacity);
        std::swap(_mask, other._mask);
    }

    Entry* _entries = nullptr;

private:
    struct Slot {
        uint32_t hash;
        int32_t place;
    };
    struct Vacant {
        std::vector<int32_t> places;
        std::vector<bool> isVacant;

        void Add(int32_t place, int32_t top) {
            if (isVacant.size() < static_cast<size_t>(top)) isVacant.resize(static_cast<size_t>(top));
            isVacant[static_cast<size_t>(place)] = true;
            places.push_back(place);
        }
        int32_t Take() {
            const int32_t place = places.back();
            places.pop_back();
            isVacant[static_cast<size_t>(place)] = false;
            return place;
        }
    };

    bool IsVacant(int32_t place) const {
        return _vacant && static_cast<size_t>(place) < _vacant->isVacant.size() &&
               _vacant->isVacant[static_cast<size_t>(place)];
    }

    int32_t FindSlot(const KeyView<K>& key) const {
        if (_count == 0) return -1;
        for (uint32_t i = key.hash & _mask;; i = (i + 1) & _mask) {
            const Slot slot = _slots[i];
            if (slot.place < 0) return -1;
            if (slot.hash == key.hash && key == _entries[slot.place].key) return static_cast<int32_t>(i);
        }
    }
    void TakeSlot(uint32_t hash, int32_t place) {
        uint32_t i = hash & _mask;
        while (_slots[i].place >= 0) i = (i + 1) & _mask;
        _slots[i] = {hash, place};
    }
    // Later entries of the same run move up, so that a search never has to pass a gap.
    void FreeSlot(uint32_t gap) {
        for (uint32_t i = (gap + 1) & _mask; _slots[i].place >= 0; i = (i + 1) & _mask) {
            if (((i - _slots[i].hash) & _mask) < ((i - gap) & _mask)) continue;
            _slots[gap] = _slots[i];
            gap = i;
        }
        _slots[gap].place = -1;
    }

    void Resize(int64_t capacity) {
        if (capacity > INT32_MAX / 2) throw OverflowException("A table can't hold that many entries.");
        const uint32_t slots = std::bit_ceil(static_cast<uint32_t>(capacity + capacity / 3 + 1));
        Entry* entries = std::allocator<Entry>().allocate(static_cast<size_t>(capacity));
        auto index = std::make_unique_for_overwrite<Slot[]>(slots);
        std::fill_n(index.get(), slots, Slot{0, -1});
        std::swap(_slots, index);
        const uint32_t before = std::exchange(_mask, slots - 1);
        for (uint32_t i = 0; index && i <= before; i++)
            if (index[i].place >= 0) TakeSlot(index[i].hash, index[i].place);
        for (int32_t i = 0; i < _top; i++)
            if (!IsVacant(i)) new (entries + i) Entry(std::move(_entries[i]));
        DestroyEntries();
        if (_entries) std::allocator<Entry>().deallocate(_entries, static_cast<size_t>(_capacity));
        _entries = entries;
        _capacity = static_cast<int32_t>(capacity);
    }
    void DestroyEntries() {
        for (int32_t i = 0; i < _top; i++)
            if (!IsVacant(i)) std::destroy_at(_entries + i);
    }
    void Free() {
        DestroyEntries();
        if (_entries) std::allocator<Entry>().deallocate(_entries, static_cast<size_t>(_capacity));
    }

    std::unique_ptr<Slot[]> _slots;
    std::unique_ptr<Vacant> _vacant;
    int32_t _top = 0, _count = 0, _capacity = 0;
    uint32_t _mask = 0, _version = 0;
};

} // namespace Engine
