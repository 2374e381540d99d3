#include "Rooms/Level/MapAmbience.h"

#include "Core/RunData/GameplayOptions.h"
#include "Records/Challenges.h"
#include "Records/Maps.h"
#include "Text/Format.h"

namespace Gameplay {

namespace {

struct ModeFields {
    String MapRef::* scene;
    SoundAssetId AmbientSfxSetRef::* sound;
};

const ModeFields& GetModeFields(EnvironmentMode mode) {
    // In the order of EnvironmentMode.
    static constexpr ModeFields all[] = {{&MapRef::backgroundScene, &AmbientSfxSetRef::dayAmbientSfx},
        {&MapRef::backgroundMorningScene, &AmbientSfxSetRef::morningAmbientSfx},
        {&MapRef::backgroundScene, &AmbientSfxSetRef::dayAmbientSfx},
        {&MapRef::backgroundEveningScene, &AmbientSfxSetRef::eveningAmbientSfx},
        {&MapRef::backgroundNightScene, &AmbientSfxSetRef::nightAmbientSfx},
        {&MapRef::backgroundFogScene, &AmbientSfxSetRef::fogAmbientSfx},
        {&MapRef::backgroundRainScene, &AmbientSfxSetRef::rainAmbientSfx}};
    const auto index = static_cast<size_t>(mode);
    if (index >= std::size(all)) throw ArgumentException(Format("{0} is no mode.", int32_t(mode)), "environmentMode");
    return all[index];
}

} // namespace

EnvironmentMode GetEnvironmentMode(const GameplayOptions& options) {
    if (options.environment != EnvironmentMode::Default) return options.environment;
    for (const Ref<MutatorRef> mutator : options.mutators)
        if (mutator && mutator->environmentMode != EnvironmentMode::Default) return mutator->environmentMode;
    return EnvironmentMode::Default;
}

String GetSceneName(const MapRef& map, EnvironmentMode mode) {
    const String& scene = map.*GetModeFields(mode).scene;
    if (scene.IsNullOrEmpty())
        throw InvalidDataException(Format("There is no scene for requested environment mode \"{0}\" in MapRef.id = {1}",
            TypeOf<EnvironmentMode>().NameOf(int32_t(mode)), map.id));
    return scene;
}

List<String> GetAmbientSounds(Ref<AmbientSfxSetRef> set, EnvironmentMode mode) {
    List<String> ids;
    if (!set) return ids;
    for (const SoundAssetId& sound : {set->ambientSfx, *set.*GetModeFields(mode).sound})
        if (!sound.id.IsNullOrEmpty()) ids.Add(sound.id);
    return ids;
}

} // namespace Gameplay
