#pragma once
#include "Current/StateChanges.h"
#include "Current/StateTable.h"

// The saved state as the rules see it. They read it freely and write it by Set, Add and Remove alone, so that every
// change is known:
//
//     TrackedTable<HeroState> heroes(state);
//     Tracked<HeroState> hero = heroes.Get(&HeroState::heroRef, heroRef);
//     if (hero->isUnlocked) hero.Set(&HeroState::levelIndex, hero->levelIndex + 1);
namespace Kvd::Metagame {

template<class Row> class TrackedTable;

// Where the records and tables of one state are tracked. It lives longer than the rules that write them.
class TrackedState {
public:
    TrackedState(std::shared_ptr<Kvd::Meta::Rules::GameState> state, IStateChangeEventCollector& collector);

private:
    template<class T> friend class Tracked;
    template<class Row> friend class TrackedTable;

    // The record of this type, or the table with such rows.
    StateElement& Find(const Type& record) const;

    std::shared_ptr<Kvd::Meta::Rules::GameState> _state;
    Map<const Type*, std::unique_ptr<StateElement>> _elements;
};

template<class T>
concept StateRow = requires { typename RowId<T>; };

// Where a member lies in its record. That is the same in every one, so that none is needed to find out.
template<class T, class M> int32_t OffsetOf(M T::* member) {
    const T* record = reinterpret_cast<const T*>(uintptr_t{1} << 16);
    return reinterpret_cast<const char*>(&(record->*member)) - reinterpret_cast<const char*>(record);
}

// A record of the state, or none. It may be kept and copied; a row that was removed can still be read, and writing it
// changes nothing else.
template<class T> class Tracked {
public:
    Tracked() = default;
    explicit Tracked(const TrackedState& state) requires(!StateRow<T>)
        : _element(&state.Find(TypeOf<T>())), _record(state._state, static_cast<T*>(_element->Data())) {}

    explicit operator bool() const { return _record != nullptr; }
    const T* operator->() const { return &**this; }
    const T& operator*() const { return Record(); }
    // Id of the row.
    auto id() const { return RowId<T>(_id); }

    // Sets a member. Setting the same value again is no change.
    template<class M> void Set(M T::* member, std::type_identity_t<M> value) {
        // Lists are not compared.
        if constexpr (std::equality_comparable<M>)
            if (Record().*member == value) return;
        Write(member, std::move(value));
    }

    friend bool operator==(const Tracked& a, const Tracked& b) { return a._record == b._record; }

private:
    template<class Row> friend class TrackedTable;
    template<class Row, class Test> friend class TrackedRows;

    Tracked(StateElement& element, int32_t id, std::shared_ptr<T> record)
        : _element(&element), _id(id), _record(std::move(record)) {}

    T& Record() const {
        if (!_record) throw NullReferenceException();
        return *_record;
    }
    bool IsRemoved() const {
        if constexpr (StateRow<T>)
            return !static_cast<StateTable<T>*>(_element->Data())->items.Contains(id());
        else
            return false;
    }
    template<class M> [[gnu::noinline]] void Write(M T::* member, M value) {
        M& place = Record().*member;
        if (IsRemoved()) {
            place = std::move(value);
            return;
        }
        const int32_t offset = OffsetOf(member);
        if (_element->IsUnique(offset)) _element->Reindex(_id, &place, &value);
        place = std::move(value);
        _element->Report(StateChange::Written, _id, offset);
    }

    StateElement* _element = nullptr;
    int32_t _id = -1;
    std::shared_ptr<T> _record;
};

// The rows of a table that pass a test, in their order. They are looked for as the loop goes on, which takes no memory.
// Meanwhile any may be written, added and removed; new ones are left out.
template<class Row, class Test> class TrackedRows {
public:
    class Walk {
    public:
        explicit Walk(const TrackedRows& rows)
            : _rows(rows), _items(TypeOf<decltype(Table().items)>(), &rows.GetTable().items),
              _end(rows.GetTable().nextId) {
            ++*this;
        }

        Tracked<Row> operator*() const { return _row; }
        Walk& operator++() {
            _row = {};
            while (!_row && _items.Next()) {
                const auto id = static_cast<const RowId<Row>*>(_items.Key())->id;
                const auto& record = *static_cast<const std::shared_ptr<Row>*>(_items.Value());
                if (id < _end && _rows._test(*record)) _row = {_rows._element, id, record};
            }
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return !_row; }

    private:
        const TrackedRows& _rows;
        ItemWalk _items;
        int32_t _end;
        Tracked<Row> _row;
    };

    Walk begin() const { return Walk(*this); }
    std::default_sentinel_t end() const { return {}; }
    bool IsEmpty() const { return begin() == end(); }
    int32_t Count() const {
        int32_t count = 0;
        for (Walk row = begin(); row != end(); ++row) count++;
        return count;
    }

private:
    friend class TrackedTable<Row>;
    using Table = StateTable<Row>;

    TrackedRows(StateElement& element, Test test) : _element(element), _test(std::move(test)) {}

    const Table& GetTable() const { return *static_cast<const Table*>(_element.Data()); }

    StateElement& _element;
    Test _test;
};

// A table of the state.
template<class Row> class TrackedTable {
public:
    using Id = RowId<Row>;

    explicit TrackedTable(const TrackedState& state) : _element(&state.Find(TypeOf<Row>())) {}

    int32_t Count() const { return Items().Count(); }

    // A new row, in which nothing is set yet.
    Tracked<Row> Add() {
        const Id id(Table().nextId++);
        const std::shared_ptr<Row>& row = Items().Add(id, std::make_shared<Row>());
        _element->Report(StateChange::RowAdded, id.id);
        return {*_element, id.id, row};
    }
    void Remove(Id id) {
        _element->Forget(Items().Get(id).get());
        Items().Remove(id);
        _element->Report(StateChange::RowRemoved, id.id);
    }

    // The row, or none.
    Tracked<Row> Find(Id id) const {
        const std::shared_ptr<Row>* row = Items().Find(id);
        return row ? Tracked<Row>(*_element, id.id, *row) : Tracked<Row>();
    }
    // The first row that has this value. When the values are unique, none that is absent is found.
    template<class M> Tracked<Row> Find(M Row::* member, const std::type_identity_t<M>& value) const {
        if (_element->IsUnique(OffsetOf(member))) return Find(Id(_element->FindRow(&value)));
        for (const auto& [id, row] : Items())
            if ((*row).*member == value) return {*_element, id.id, row};
        return {};
    }
    // The first row that passes the test, or none.
    template<std::predicate<const Row&> Test> Tracked<Row> Find(Test test) const {
        return *Where(std::move(test)).begin();
    }
    // Returns the row; throws when there is none.
    Tracked<Row> Get(Id id) const { return {*_element, id.id, Items().Get(id)}; }
    template<class M> Tracked<Row> Get(M Row::* member, const std::type_identity_t<M>& value) const {
        if (Tracked<Row> row = Find(member, value)) return row;
        throw KeyNotFoundException("No " + TypeOf<Row>().name + " has this value.");
    }

    // What that row holds; what a new one would hold when there is none.
    template<class M> const Row& GetOrDefault(M Row::* member, const std::type_identity_t<M>& value) const {
        static const Row empty{};
        const Tracked<Row> row = Find(member, value);
        return row ? *row : empty;
    }
    // The row; a new one that has the value when there is none.
    template<class M> Tracked<Row> GetOrAdd(M Row::* member, const std::type_identity_t<M>& value) {
        Tracked<Row> row = Find(member, value);
        if (!row) {
            row = Add();
            row.Set(member, value);
        }
        return row;
    }

    auto All() const {
        return Where([](const Row&) { return true; });
    }
    // Returns the rows whose member has this value.
    template<class M> auto Where(M Row::* member, const std::type_identity_t<M>& value) const {
        return Where([=](const Row& row) { return row.*member == value; });
    }
    template<std::predicate<const Row&> Test> TrackedRows<Row, Test> Where(Test test) const {
        return {*_element, std::move(test)};
    }

private:
    StateTable<Row>& Table() const { return *static_cast<StateTable<Row>*>(_element->Data()); }
    auto& Items() const { return Table().items; }

    StateElement* _element;
};

} // namespace Kvd::Metagame

using Kvd::Metagame::Tracked;
using Kvd::Metagame::TrackedState;
using Kvd::Metagame::TrackedTable;
