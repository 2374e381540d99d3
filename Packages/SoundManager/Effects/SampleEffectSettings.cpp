#include "SoundManager/Effects/SampleEffectSettings.h"

#include "Audio/SoundRecipe.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::SoundManager {

DESCRIBE(RandomFloatValue, FIELDS(isRandom, minValue, maxValue))
DESCRIBE(Sound3DSettings,
    FIELDS(dopplerLevel, volumeRolloff, minDistance, spatialBlend, spread, maxDistance, reverbZoneMix)
        FIELDS(customRolloffCurve, spatialBlendCurve, reverbZoneMixCurve, spreadCurve, useCurves))
DESCRIBE(TimingSettings, FIELDS(delayBeforePlay, minInterval, fadeInTime, fadeOutTime))
DESCRIBE(DuckingSettings, FIELDS(duckingEffect, DuckingDelay))
DESCRIBE(PoolTypePicker, FIELDS(useUniquePool, sharedPoolID, uniquePoolSize, isInterruptable))
DESCRIBE(SampleEffectSettings, FIELDS(clip, output, tags, concurrencySettings, volume, pitch, stereoPan,
                                   sound3DSettings, ignoreFilters) FIELDS(bypassListenerEffects, bypassReverbZones,
                                   loop, loopType, playProbability, timingSettings, filters, duckingSettings))

namespace {

// The defaults of a kind of recipe.
struct KindDefaults {
    const char *group, *tag;
    int32_t voices;
    float pitchSpread, fadeTime;
    DuckingType ducking;
};

KindDefaults DefaultsOf(SoundKind kind) {
    switch (kind) {
    case SoundKind::World:
    case SoundKind::Hero: return {"World", "sound", 4, 0.05f, 0, DuckingType::Disabled};
    case SoundKind::Interface: return {"Interface", "sound", 3, 0, 0, DuckingType::Disabled};
    case SoundKind::Ambience: return {"Ambience", "sound", 2, 0, 1.5f, DuckingType::Enabled};
    case SoundKind::Music: return {"Music", "music", 2, 0, 1, DuckingType::Enabled};
    case SoundKind::Voice: break;
    }
    return {"Voiceover", "sound", 1, 0.02f, 0, DuckingType::Sender};
}

// Full up to the near distance; then it falls like a real sound, but reaches silence at the far one.
Curve RolloffBetween(float near, float far) {
    constexpr int32_t steps = 12;
    Curve curve;
    for (int32_t i = 0; i <= steps; i++) {
        const float distance = near * std::pow(far / near, float(i) / steps);
        CurveKey key{distance, std::sqrt(near / distance) * std::max(far - distance, 0.0f) / (far - near)};
        if (i > 0) {
            CurveKey& before = curve.keys.Last();
            before.outSlope = key.inSlope = (key.value - before.value) / (key.time - before.time);
        }
        curve.keys.Add(key);
    }
    return curve;
}

// The air and the furniture swallow the high tones of what is far away.
std::unique_ptr<ISoundFilterConfiguration> MuffleBetween(float near, float far) {
    auto filter = std::make_unique<LowPassFilterConfiguration>();
    constexpr float clear = 18000, middle = 7000, dull = 2200; // in hertz
    const float half = std::lerp(near, far, 0.4f);
    const float fall = (middle - clear) / (half - near), rest = (dull - middle) / (far - half);
    filter->freq.isConstant = false;
    filter->freq.valueCurve.keys = {{near, clear, fall, fall}, {half, middle, fall, rest}, {far, dull, rest, rest}};
    filter->lowpassResonaceQ = 0.7f;
    return filter;
}

} // namespace

void Sound3DSettings::ApplyTo(AudioSource& source) const {
    source.spatialBlend = spatialBlend;
    source.reverbZoneMix = reverbZoneMix;
    source.dopplerLevel = dopplerLevel;
    source.rolloff = volumeRolloff;
    source.minDistance = minDistance;
    source.spread = spread;
    source.maxDistance = maxDistance;
    const auto used = [&](const Curve& curve) { return useCurves ? Curve{curve.keys.Clone()} : Curve(); };
    source.customRolloff = used(customRolloffCurve);
    source.spatialBlendCurve = used(spatialBlendCurve);
    source.reverbZoneMixCurve = used(reverbZoneMixCurve);
    source.spreadCurve = used(spreadCurve);
}

void SampleEffectSettings::ReadRecipe(const String& id) {
    const SoundRecipe recipe(BlockLibrary::Sounds().Get("sound", id));
    const KindDefaults defaults = DefaultsOf(recipe.kind);
    const Statement& play = recipe.play;
    if (recipe.pieces.empty()) {
        for (int32_t i = 0; i < recipe.variants; i++) clip.clips.Add(recipe.ClipPath(i));
    } else {
        for (const String& piece : recipe.pieces)
            clip.clips.Add(SoundRecipe(BlockLibrary::Sounds().Get("sound", piece)).ClipPath(0));
        clip.isPlaylist = true;
        loopType = LoopType::RandomClip;
    }
    clip.random = recipe.variants > 1     ? RandomType::TryNotPlaySameInRow
                  : recipe.pieces.empty() ? RandomType::None
                                          : RandomType::Sequentially;
    if (!BlockLibrary::Sounds().FindAll("sound", id + "Tail").empty())
        clip.tail = SoundRecipe(BlockLibrary::Sounds().Get("sound", id + "Tail")).ClipPath(0);

    output = &Application::Get().GetAssets().Get<AudioMixerGroup>(String("Sounds/Game/") + defaults.group);
    tags = {defaults.tag};
    loop = recipe.loops;
    concurrencySettings.uniquePoolSize = std::clamp<float>(play.Number("voices", defaults.voices), 1, 64);
    const float pitchSpread = play.Number("pitch", defaults.pitchSpread);
    pitch = {pitchSpread > 0, 1 - pitchSpread, 1 + pitchSpread};
    playProbability = play.Number("chance", 1);
    duckingSettings.duckingEffect = play.Has("ducks") ? DuckingType::Sender : defaults.ducking;

    // An effect that starts at once lowers nothing.
    const float delay = duckingSettings.duckingEffect == DuckingType::Sender ? 0.01f : 0;
    const float fade = loop ? std::max(defaults.fadeTime, 0.08f) : 0;
    const float fadeIn = recipe.kind == SoundKind::Music ? 0 : fade; // music has a first bar
    timingSettings = {play.Number("delay", delay), play.Number("interval", loop ? 0 : 0.025f),
        play.Number("fade", fadeIn), play.Number("fade", clip.tail == nullptr ? fade : 0, 1)};

    const float near = play.Number("range", 4), far = play.Number("range", 50, 1);
    if (!(near > 0 && far > near)) play.Fail("A range is two rising distances above 0.");
    const bool isInRoom = recipe.kind == SoundKind::World || recipe.kind == SoundKind::Hero;
    if (recipe.kind == SoundKind::World) filters.Add(MuffleBetween(near, far));
    sound3DSettings = {.dopplerLevel = std::clamp(play.Number("doppler", 1), 0.0f, 10.0f),
        .volumeRolloff = Rolloff::Custom,
        .spatialBlend = recipe.kind == SoundKind::World ? 1.0f : 0.0f,
        .spread = 50,
        .reverbZoneMix = isInRoom ? std::clamp(recipe.heading.Number("room", 0.12f), 0.0f, 1.0f) : 0,
        .customRolloffCurve = RolloffBetween(near, far),
        .useCurves = true};
}

} // namespace Kvd::SoundManager
