#include "Run/PrewarmProvider.h"

#include "Core/Components/Singleton.h"
#include "Core/MatchState.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Core/Vfx/IVfxAssetProvider.h"
#include "Diagnostics/Log.h"
#include "Models/ModelMaterials.h"
#include "Pooling/IGameObjectPool.h"
#include "RecordHelpers/RefUtils.h"
#include "Records/Bots.h"
#include "Records/GameConfig.h"
#include "Records/Heroes.h"
#include "Records/Maps.h"
#include "Records/Skills.h"
#include "Render/ShaderWarmUp.h"
#include "Rooms/Director/ScenarioRefExtensions.h"
#include "Rooms/Level/MapAmbience.h"
#include "Scene/Application.h"
#include "Scene/SceneObject.h"
#include "SoundManager/PrefetchRecipes.h"
#include "Tasks/MainThread.h"
#include "Tasks/WhenAll.h"

namespace Gameplay::PrewarmProvider {

namespace {

using Kvd::SoundManager::ISoundManager;

// The number of instances by the path of their template.
using PrewarmCounts = Map<String, int32_t>;

std::vector<Ref<BotAssemblyRef>> GetBots(Ref<BaseScenarioRef> scenario) {
    std::vector<Ref<BotAssemblyRef>> bots;
    for (const Ref<WaveRef> wave : GetWaves(scenario))
        for (const auto* spawns : {&wave->spawns, &wave->repeatableSpawns})
            for (const Ref<SpawnRef> spawn : *spawns) bots.push_back(GetScenarioBot(scenario, spawn->bot));
    return bots;
}

// Returns the music of the run and what the map sounds like.
List<String> GetLongSounds(Contexts& contexts) {
    List<String> sounds = GetAmbientSounds(GetCurrentMapRef(contexts.singleton)->ambientSfxSetRef,
        contexts.singleton.uniqueEntity().Get<EnvironmentModeComponent>().mode);
    sounds.Add(contexts.singleton.services().gameConfigRef->gameplayMusic.id);
    return sounds;
}

// Loads one of the long ones in each frame, and then a few of the short ones, while the shaders are compiled one by
// one.
Async<> PrefetchSounds(std::shared_ptr<ISoundManager> sounds, List<String> longSounds, CancellationToken token) {
    constexpr int32_t soundsInFrame = 16;
    for (const String& sound : longSounds) {
        if (sound.IsNullOrEmpty() || sounds->IsPrefetched(sound)) continue;
        co_await sounds->PrefetchAsync(sound);
        if (RenderDevice::IsAnyOpen()) co_await Application::Get().NextFrame(token);
    }
    const List<String> missing = Kvd::SoundManager::FindMissingRecipes(
        *sounds, {SoundKind::World, SoundKind::Hero, SoundKind::Voice, SoundKind::Interface});
    for (int32_t i = 0; i < missing.Count(); i++) {
        if (i % soundsInFrame == 0 && RenderDevice::IsAnyOpen()) co_await Application::Get().NextFrame(token);
        sounds->Prefetch(missing[i]);
    }
}

// Reads the templates of the HUD and the hero, one in each frame. The room's first frame creates them, and has enough
// to do with that.
Async<> ReadTemplates(const GameplayCommonRef& common, CancellationToken token) {
    const std::array paths = {common.gameplayHUDPrefabPath, common.characterPlayerEntityPath,
        common.characterFPViewPath, common.envCameraPath};
    for (const String& path : paths) {
        if (RenderDevice::IsAnyOpen()) co_await Application::Get().NextFrame(token);
        Application::Get().GetTemplates().Get(path);
    }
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
    // A small one that only rooms have comes first: when it has to be compiled, workers compile the others.
    std::vector<Handle<Material>> materials{&Application::Get().GetAssets().Get<Material>("Rendering/FakeDepth"),
        &Application::Get().GetAssets().Get<Material>("Rendering/Beam"), &models.scenery, &models.patternedScenery,
        &models.figure, &models.dissolvingFigure, &models.blendedFigure, &models.ink, &models.blendedInk,
        &models.glows};
    for (const String& path : ContentFilesBelow("Materials"))
        materials.push_back(&Application::Get().GetAssets().Get<Material>(path));
    return materials;
}

} // namespace

Async<> CompileShaders(CancellationToken token) { return ShaderWarmUp::Draw(GetMaterials(), token); }

Async<> Prewarm(Contexts* contexts, CancellationToken token) {
    constexpr size_t sizeOfRoom = 24 << 20; // a fight takes more
    Surface::PrepareMemory(sizeOfRoom);
    const auto& services = contexts->singleton.services();
    const RunDataManager& run = contexts->singleton.runData();
    const auto& scenarios = contexts->singleton.options().scenarioRefs;
    PrewarmCounts counts;
    for (const Ref<PrewarmAssetRef> asset : services.reference->GetAll<PrewarmAssetRef>())
        counts.Set(asset->assetPath, asset->instancesAmount);
    List<String> longSounds = GetLongSounds(*contexts);
    if (run.roomIndex < scenarios.Count() && scenarios[run.roomIndex])
        for (const Ref<BotAssemblyRef> bot : GetBots(scenarios[run.roomIndex])) {
            for (const Ref<BotSkinRef> skin : bot->botSkinRefs)
                if (::Utils::RefUtils::IsSkinAvailableForMap(run.map()->botSkinTags, skin->tag))
                    counts.Set(skin->prefab, services.gameplayCommonRef->prewarmBotInstances);
            if (bot->isBoss) longSounds.Add(services.config.soundConfig.bossMusic);
        }
    AddFlames(counts, *services.reference);

    std::vector<Async<>> loads;
    if (const auto sounds = services.TryResolve<ISoundManager>())
        loads.push_back(PrefetchSounds(sounds, std::move(longSounds), token));
    loads.push_back(ReadTemplates(*services.gameplayCommonRef, token));
    loads.push_back(CompileShaders(token));
    for (const auto& entry : counts) try {
            if (entry.key.IsNullOrEmpty()) continue;
            if (const SceneObject* prefab = contexts->vfx.assetProvider->LoadAsset<SceneObject>(entry.key))
                loads.push_back(
                    services.gameObjectPool->PreloadAsync(Handle<const SceneObject>(prefab), entry.value, token));
        } catch (const std::exception& error) {
            // The room can be played without it. The code that needs the template reports the error.
            LOG_AS(AppLogger, Warn, "{0} can't be prewarmed: {1}", entry.key, error.what());
        }
    return WhenAll(std::move(loads));
}

} // namespace Gameplay::PrewarmProvider
