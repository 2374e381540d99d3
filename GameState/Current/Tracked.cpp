#include "Current/Tracked.h"

#include "Current/GameState.h"

namespace Kvd::Metagame {

TrackedState::TrackedState(std::shared_ptr<GameState> state, IStateChangeEventCollector& collector)
    : _state(std::move(state)) {
    for (const Member& member : TypeOf<GameState>().members) {
        if (member.type().kind != Kind::Object) continue;
        auto element = std::make_unique<StateElement>(member, _state.get(), collector);
        const Type& record = element->RecordType();
        _elements.Add(&record, std::move(element));
    }
}

StateElement& TrackedState::Find(const Type& record) const { return *_elements.Get(&record); }

} // namespace Kvd::Metagame
