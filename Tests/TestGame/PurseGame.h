#pragma once
#include "Current/DailyBonus.h"
#include "Records/DailyBonus.h"
#include "Rules/Command.h"
#include "Rules/MetaFeature.h"
#include "TestGame/OfflineGame.h"

namespace Kvd::Test {

// Counts what it is given, and refuses a number below zero when it is too late.
class PurseRules {
public:
    explicit PurseRules(PlayRules& rules) : _state(rules.state) {}

    int32_t count() const { return _state->totalDayClaims; }
    int32_t Put(int32_t count) {
        _state.Set(&DailyBonusState::totalDayClaims, this->count() + count);
        if (count < 0) throw InvalidOperationException("Nothing can be taken");
        return this->count();
    }

private:
    Tracked<DailyBonusState> _state;
};

class PurseModel final : public FeatureModel<PurseRules, "purse"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(Put, count);
};

inline const MetaFeature<PurseRules, PurseModel> purseFeature;

// A game with nothing in it but a purse.
struct PurseGame : OfflineGame {
    explicit PurseGame(const String& folder) : OfflineGame(folder, MakeRecords()) {}

    // The new count; an error when the server refuses.
    int32_t Put(int32_t count) {
        return transport
            ->Send<Kvd::ServerProtocol::CommandResponse<int32_t>>("purseServerProtocolPut", Parameters{{count}})
            .Result()
            .result;
    }

    using Parameters = Meta::CommandParameters<"count", int32_t>;

private:
    static std::shared_ptr<IReference> MakeRecords() {
        TestRecords records;
        records.Add<WaitNextPeriodTaskRef>("day").periodTimeSpan = TimeSpan::Day;
        return std::make_shared<IReference>(std::move(records.records), "");
    }
};

} // namespace Kvd::Test
