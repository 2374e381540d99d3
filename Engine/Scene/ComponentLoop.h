#pragma once
#include "Scene/Component.h"
#include "Tasks/MainThread.h"

namespace Engine {

// Calls one frame callback of the active components, in the order in which they became active.
template<class I, void (I::*Call)()> class CallbackList {
public:
    // `index` is where the component stores its index in this list.
    void Add(const Component& component, int32_t& index) {
        I* receiver = component.As<I>();
        if (!receiver) return;
        index = static_cast<int32_t>(_entries.size());
        _entries.push_back({receiver, &index});
    }
    void Remove(int32_t& index) {
        if (index < 0) return;
        _entries[std::exchange(index, -1)] = {};
        _hasGaps = true;
    }

    // Components that become active during the run wait for the next one. An exception in one doesn't stop the others.
    void Run() {
        const size_t count = _entries.size();
        for (size_t i = 0; i < count;) {
            try {
                while (i < count)
                    if (I* receiver = _entries[i++].receiver) (receiver->*Call)();
            } catch (...) {
                ReportUnhandled(std::current_exception());
            }
        }
    }
    void CloseGaps() {
        if (!std::exchange(_hasGaps, false)) return;
        std::erase_if(_entries, [](const Entry& entry) { return !entry.receiver; });
        for (size_t i = 0; i < _entries.size(); i++) *_entries[i].index = static_cast<int32_t>(i);
    }

private:
    struct Entry {
        I* receiver = nullptr;
        int32_t* index = nullptr;
    };

    std::vector<Entry> _entries;
    bool _hasGaps = false;
};

// The calls that components get in every frame.
class ComponentLoop {
public:
    void Add(Component& component);
    void Remove(Component& component);

    void FixedUpdate();
    void Update();
    void LateUpdate();

private:
    void StartNew();

    CallbackList<IFixedUpdate, &IFixedUpdate::FixedUpdate> _fixedUpdates;
    CallbackList<IUpdate, &IUpdate::Update> _updates;
    CallbackList<ILateUpdate, &ILateUpdate::LateUpdate> _lateUpdates;
    std::vector<Component*> _new; // to be started
};

} // namespace Engine
