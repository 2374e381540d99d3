#include "Rooms/Director/ScenarioRefExtensions.h"

namespace Gameplay {

namespace {

const ScenarioRef& ResolveScenario(Ref<BaseScenarioRef> scenario) {
    const auto asTemplate = scenario.As<TemplateScenarioRef>();
    const Ref<ScenarioRef> resolved = asTemplate ? asTemplate->baseScenario : scenario.As<ScenarioRef>();
    if (!resolved) throw ArgumentOutOfRangeException("scenarioRef");
    return *resolved;
}

} // namespace

const List<Ref<WaveRef>>& GetWaves(Ref<BaseScenarioRef> scenario) { return ResolveScenario(scenario).waves; }

int32_t GetAreaMin(Ref<BaseScenarioRef> scenario) { return ResolveScenario(scenario).areaMin; }

int32_t GetAreaMax(Ref<BaseScenarioRef> scenario) { return ResolveScenario(scenario).areaMax; }

bool GetPreWandering(Ref<BaseScenarioRef> scenario) { return ResolveScenario(scenario).preWandering; }

const String& GetTag(Ref<BaseScenarioRef> scenario) {
    const auto asTemplate = scenario.As<TemplateScenarioRef>();
    return asTemplate ? asTemplate->tag : ResolveScenario(scenario).tag;
}

Ref<BotAssemblyRef> GetScenarioBot(Ref<BaseScenarioRef> scenario, Ref<BotAssemblyRef> bot) {
    if (scenario.As<ScenarioRef>()) return bot;
    const auto asTemplate = scenario.As<TemplateScenarioRef>();
    if (!asTemplate) throw ArgumentOutOfRangeException("scenarioRef");
    const Ref<BotAssemblyRef>* replacement = asTemplate->replacements.Find(bot);
    return replacement ? *replacement : bot;
}

} // namespace Gameplay
