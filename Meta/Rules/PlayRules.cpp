#include "Rules/PlayRules.h"

#include "Current/GameState.h"
#include "Records/GameConfig.h"
#include "Rules/MetaFeature.h"
#include "Rules/RulesOrder.h"

namespace Kvd::Meta::Rules {

namespace {

const GameConfigRef& ConfigIn(const IReference& reference) {
    const auto& configs = reference.GetAll<GameConfigRef>();
    if (configs.Count() != 1) throw InvalidDataException("The static data needs one game config.");
    return *configs[0];
}

template<class T> using TurnsByName = std::map<std::string_view, T*>;

// Rules without a place would never have their turn.
template<class T> std::vector<T*> InOrder(std::span<const std::string_view> order, TurnsByName<T> turns) {
    std::vector<T*> ordered;
    for (const std::string_view name : order)
        if (const auto node = turns.extract(name)) ordered.push_back(node.mapped());
    if (!turns.empty())
        throw InvalidOperationException("RulesOrder.h has no place for " + String(turns.begin()->first) + ".");
    return ordered;
}

} // namespace

PlayRules::PlayRules(std::shared_ptr<GameState> gameState, std::shared_ptr<const IReference> reference,
    std::shared_ptr<ITimeContext> timeContext, std::shared_ptr<IGameAnalytics> analytics)
    : gameState(std::move(gameState)), state(this->gameState, *this), reference(std::move(reference)),
      configRef(ConfigIn(*this->reference)), timeContext(std::move(timeContext)), analytics(std::move(analytics)),
      evaluator([this] { return _version; }), conditionRules(*this), taskRules(*this), _features(*this) {
    TurnsByName<IStartupRules> startup;
    TurnsByName<IUpdateRules> update;
    for (const FeatureEntry* feature : FeatureEntry::All()) {
        const auto turns = feature->makeRules(*this);
        if (turns.startup) startup.emplace(feature->name.View(), turns.startup);
        if (turns.update) update.emplace(feature->name.View(), turns.update);
    }
    _startupRules = InOrder(RulesOrder::Start, std::move(startup));
    _updateRules = InOrder(RulesOrder::Update, std::move(update));
}

PlayRules::~PlayRules() = default;

DateTime PlayRules::BegunAt(DateTime start) const {
    const DateTime now = utcTime();
    return start <= now ? start : std::min(gameState->clockState.jumpTime, now);
}

void PlayRules::StartSession() {
    if (utcTime() < gameState->lastRequestTime) Tracked<ClockState>(state).Set(&ClockState::jumpTime, utcTime());
    for (IStartupRules* rules : _startupRules) rules->Start();
    Update();
}

void PlayRules::Update() {
    if (_isUpdating) throw InvalidOperationException("Already updating");
    _isUpdating = true;
    // A Disposable would allocate memory in each update.
    const struct End {
        ~End() { isUpdating = false; }
        bool& isUpdating;
    } end{_isUpdating};

    int32_t passes = 0, before = 0;
    do {
        if (passes++ == 9) throw InvalidOperationException("Update exceeded loop limit");
        before = _version;
        for (IUpdateRules* rules : _updateRules) rules->Update();
    } while (before != _version);
}

void PlayRules::OnStateChange(const Metagame::StateChange&) { _version++; }

} // namespace Kvd::Meta::Rules
