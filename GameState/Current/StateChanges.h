#pragma once
#include "Types/Map.h"
#include "Types/Type.h"

namespace Kvd::Metagame {

// Something that really changed, by the names under which it is saved.
struct StateChange {
    enum Kind { RowAdded, RowRemoved, Written };

    Kind kind;
    std::string_view element;  // "heroStateTable"
    int32_t id;                // of the row; -1 when the element is no table
    std::string_view property; // "levelIndex" when it was written
};

class IStateChangeEventCollector {
public:
    virtual void OnStateChange(const StateChange& change) = 0;

protected:
    ~IStateChangeEventCollector() = default;
};

// One record or table of the saved state: where its changes are reported, and which row has which unique value.
class StateElement {
public:
    StateElement(const Member& member, void* state, IStateChangeEventCollector& collector);

    void* Data() const { return _data; }
    // What the element is, or has in its rows.
    const Type& RecordType() const { return _record; }

    void Report(StateChange::Kind kind, int32_t id, int32_t offset = -1) const;

    // Whether no two rows have the same value at this place of their record.
    bool IsUnique(int32_t offset) const { return _unique && _unique->offset == offset; }
    // The row with this unique value, or -1.
    int32_t FindRow(const void* value) const;
    // Notes that a unique value of a row changes; an error when another row has the new one.
    void Reindex(int32_t id, const void* before, const void* after);
    // Says that a row is gone.
    void Forget(const void* record);

private:
    // Equal for equal values, and different for others; 0 for none.
    using Key = uint64_t;
    Key KeyOf(const void* value) const;
    void AddKey(int32_t id, Key key);

    std::string_view _name;
    void* _data;
    IStateChangeEventCollector& _collector;
    const Type& _record;
    const Member* _unique = nullptr;
    Map<Key, int32_t> _rows; // by their unique value
};

} // namespace Kvd::Metagame

using Kvd::Metagame::IStateChangeEventCollector;
