#include "Cheats/CheatCommand.h"

#include "Streams/Combine.h"

namespace Kvd::Cheats {

Observable<CheatItems> CompositeCheatItemProvider::items() const {
    List<Observable<CheatItems>> streams;
    for (const auto& provider : _providers) streams.Add(provider->items());
    return CombineLatest([](const List<CheatItems>& lists) {
        CheatItems all;
        for (const CheatItems& list : lists) all.insert(all.end(), list.begin(), list.end());
        return all;
    }, streams);
}

} // namespace Kvd::Cheats
