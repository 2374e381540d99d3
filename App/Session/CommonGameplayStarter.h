#pragma once
#include "Session/RunStarter.h"

namespace Kvd::Meta {

// Starts and resumes runs of the campaign, and the tutorial match.
class CommonGameplayStarter final : public RunStarter, public ICommonGameplayStarter {
public:
    using Part = ::Gameplay::GameplayState::Part;

    explicit CommonGameplayStarter(OwnScope scope) : RunStarter(scope) {}

    Async<> Start(Ref<RegionRef> region, int64_t randomSeed) override {
        return Start(Part::Common, region, randomSeed, nullptr);
    }
    Async<> Start(Part part, Ref<RegionRef> region, int64_t randomSeed, SavedRun savedRun) const;

    static bool ReviveIsAvailableForRegion(Ref<RegionRef> region, Ref<GameplayCommonRef> common);
};

} // namespace Kvd::Meta
