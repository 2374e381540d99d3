#pragma once

namespace Engine {

// The base of List, Set and Map: heap storage, or the absent state.
class ContainerBase {
public:
    bool IsNull() const { return _capacity == Absent; }
    bool IsEmpty() const { return _count == 0; }
    int32_t Count() const { return _count; }

    friend bool operator==(const ContainerBase& container, std::nullptr_t) { return container.IsNull(); }

protected:
    friend struct Type;
    friend class ItemWalk;

    static constexpr int32_t Absent = -1;

    void* _items = nullptr;
    int32_t _count = 0, _capacity = 0;
};

} // namespace Engine
