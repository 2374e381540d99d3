#pragma once
#include "Scene/Component.h"
#include "Tasks/MainThread.h"

namespace Engine {

// Calls the active components that want one call of the frame, in the order in which they became active.
template<class I, void (I::*Call)(), size_t Place> class CallbackList {
public:
    void Add(Component& component, std::array<int32_t, 3>& places) {
        I* wants = dynamic_cast<I*>(&component);
        if (!wants) return;
        places[Place] = static_cast<int32_t>(_entries.size());
        _entries.push_back({wants, &places[Place]});
    }
    void Remove(std::array<int32_t, 3>& places) {
        const int32_t place = std::exchange(places[Place], -1);
        if (place < 0) return;
        _entries[place] = {};
        _hasGaps = true;
    }

    // Who becomes active meanwhile waits for the next time. An error stops nobody but the one who throws it.
    void Run() {
        const size_t count = _entries.size();
        for (size_t i = 0; i < count;) {
            try {
                while (i < count)
                    if (I* wants = _entries[i++].wants) (wants->*Call)();
            } catch (...) {
                ReportUnhandled(std::current_exception());
            }
        }
        if (std::exchange(_hasGaps, false)) Compact();
    }

private:
    struct Entry {
        I* wants = nullptr;
        int32_t* place = nullptr;
    };

    void Compact() {
        std::erase_if(_entries, [](const Entry& entry) { return !entry.wants; });
        for (size_t i = 0; i < _entries.size(); i++) *_entries[i].place = static_cast<int32_t>(i);
    }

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

    CallbackList<IFixedUpdate, &IFixedUpdate::FixedUpdate, 0> _fixedUpdates;
    CallbackList<IUpdate, &IUpdate::Update, 1> _updates;
    CallbackList<ILateUpdate, &ILateUpdate::LateUpdate, 2> _lateUpdates;
    std::vector<Handle<Component>> _new;
};

} // namespace Engine
