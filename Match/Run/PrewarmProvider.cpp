#include "Run/PrewarmProvider.h"

#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Vfx/IVfxAssetProvider.h"
#include "Diagnostics/Log.h"
#include "Models/ModelMaterials.h"
#include "Pooling/IGameObjectPool.h"
#include "Records/Bots.h"
#include "Records/Heroes.h"
#include "Records/Maps.h"
#include "Records/Skills.h"
#include "Render/ShaderWarmUp.h"
#include "Rooms/Director/ScenarioRefExtensions.h"
#include "Scene/Application.h"
#include "Scene/SceneObject.h"
#include "SoundManager/PrefetchRecipes.h"
#include "Tasks/MainThread.h"
#include "Tasks/WhenAll.h"

namespace Gameplay::PrewarmProvider {

namespace {

// The number of instances by the path of their template.
using PrewarmCounts = Map<String, int32_t>;

void AddBots(PrewarmCounts& counts, Ref<BaseScenarioRef> scenario, int32_t instances) {
    for (const Ref<WaveRef> wave : GetWaves(scenario))
        for (const auto* spawns : {&wave->spawns, &wave->repeatableSpawns})
            for (const Ref<SpawnRef> spawn : *spawns)
                for (const Ref<BotSkinRef> skin : GetScenarioBot(scenario, spawn->bot)->botSkinRefs)
                    counts.Set(skin->prefab, instances);
}

void AddFlames(PrewarmCounts& counts, const IReference& reference) {
    for (const Ref<FlamethrowerSkillRef> skill : reference.GetAll<FlamethrowerSkillRef>())
        counts.Set(skill->flameBall, 20);
    for (const Ref<FlamethrowerAttackRef> attack : reference.GetAll<FlamethrowerAttackRef>()) {
        counts.Set(attack->flamePrefab, 1);
        counts.Set(attack->flameBallPrefab, 20);
        counts.Set(attack->flameBallCollisionPrefab, 15);
    }
}

std::vector<Handle<Material>> GetMaterials() {
    ModelMaterials& models = ModelMaterials::Get();
    std::vector<Handle<Material>> materials{&models.scenery, &models.patternedScenery, &models.figure,
        &models.dissolvingFigure, &models.ink, &models.glows};
    for (const String& path : ContentFilesBelow("Materials"))
        materials.push_back(&Application::Get().GetAssets().Get<Material>(path));
    return materials;
}

} // namespace

Async<> Prewarm(Contexts* contexts, CancellationToken token) {
    const auto& services = contexts->singleton.services();
    const RunDataManager& run = contexts->singleton.runData();
    const auto& scenarios = contexts->singleton.options().scenarioRefs;
    PrewarmCounts counts;
    for (const Ref<PrewarmAssetRef> asset : services.reference->GetAll<PrewarmAssetRef>())
        counts.Set(asset->assetPath, asset->instancesAmount);
    if (run.roomIndex < scenarios.Count() && scenarios[run.roomIndex])
        AddBots(counts, scenarios[run.roomIndex], services.gameplayCommonRef->prewarmBotInstances);
    AddFlames(counts, *services.reference);
    if (const auto sounds = services.TryResolve<Kvd::SoundManager::ISoundManager>())
        Kvd::SoundManager::PrefetchRecipes(
            *sounds, {SoundKind::World, SoundKind::Hero, SoundKind::Voice, SoundKind::Interface});

    std::vector<Async<>> loads;
    loads.push_back(ShaderWarmUp::Draw(GetMaterials(), token));
    for (const auto& entry : counts) try {
            if (entry.key.IsNullOrEmpty()) continue;
            if (const SceneObject* prefab = contexts->vfx.assetProvider->LoadAsset<SceneObject>(entry.key))
                loads.push_back(
                    services.gameObjectPool->PreloadAsync(Handle<const SceneObject>(prefab), entry.value, token));
        } catch (const std::exception& error) {
            // The room can be played without it. Whoever needs the template reports the error.
            LOG_AS(AppLogger, Warn, "{0} can't be prewarmed: {1}", entry.key, error.what());
        }
    return WhenAll(std::move(loads));
}

} // namespace Gameplay::PrewarmProvider
