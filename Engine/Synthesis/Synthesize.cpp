#include "Synthesis/Synthesize.h"

#include "Synthesis/Layer.h"
#include "Synthesis/Mixdown.h"
#include "Text/Format.h"

namespace Engine::Synthesis {

namespace {

constexpr StatementForm PutForm[] = {{"put", 1, 0, 0, "at gain pan pitch repeat scatter"}};
constexpr StatementForm NotesForm[] = {{"notes", 1, 2, 2, "*"}};
constexpr StatementForm CueForm[] = {{"cue", 1, 1, StatementForm::Any, "gain up"}};

// Returns the hertz of a note such as "A4", "F#3" or "Bb2". "x" is a stroke: it leaves a drum's frequencies alone.
float FrequencyOf(const Statement& line, std::string_view note, float semitonesUp) {
    if (note == "x") return 1;
    const size_t semitone = std::string_view("C D EF G A B").find(note.empty() ? '?' : note[0]);
    const bool hasSign = note.size() == 3 && (note[1] == '#' || note[1] == 'b');
    if (semitone == note.npos || note.size() != 2u + hasSign || !std::isdigit(uint8_t(note.back())))
        line.Fail("\"" + String(note) + "\" is no note.");
    const int32_t fromA4 = int32_t(semitone) - 9 + (hasSign ? note[1] == '#' ? 1 : -1 : 0) + 12 * (note.back() - '4');
    return 440 * std::exp2((fromA4 + semitonesUp) / 12);
}

class Synthesizer {
public:
    Synthesizer(const BlockLibrary& library, const SoundRecipe& recipe, int32_t variant)
        : _library(library), _recipe(recipe), _isVaried(variant > 0),
          _isWide(recipe.kind == SoundKind::Music || recipe.kind == SoundKind::Ambience),
          _rate(_isWide ? 32000 : 48000), _beat(60 / std::max(recipe.heading.Number("tempo", 60), 1.0f)),
          _loopSeconds(recipe.heading.Number("loop", 0) * _beat),
          _mix(_rate, _isWide ? 2 : 1, std::max(_loopSeconds, 0.0f)),
          _random(recipe.block.Name().Hash() + variant * 7919) {
        if (recipe.loops && (_loopSeconds <= 0 || _loopSeconds > 300)) recipe.heading.Fail("A loop needs its length.");
    }

    AudioSamples Run() {
        const Statement& heading = _recipe.heading;
        AddLines(_recipe.block, {});
        // The room of a match adds its own to the sounds in it.
        if (_recipe.kind != SoundKind::World && _recipe.kind != SoundKind::Hero)
            _mix.AddReverb(heading.Number("room", 0));
        const float usualPeak = _recipe.kind == SoundKind::Ambience ? 0.12f
                                : _recipe.kind == SoundKind::Music  ? 0.3f
                                                                    : 0.5f;
        AudioSamples samples = _mix.Finish(std::clamp(heading.Number("peak", usualPeak), 0.01f, 0.9f));
        if (samples.values.empty()) heading.Fail("The sound is silent.");
        return samples;
    }

private:
    // Where and how the lines of a block sound.
    struct Placement {
        float seconds = 0, gain = 1, pan = 0;
        Voicing voicing;
        float beats = 0, semitonesUp = 0; // of notes
        int32_t depth = 0;
    };

    float Around(float spread) { return (NextFraction(_random) * 2 - 1) * spread; }

    void AddLines(const Block& block, const Placement& outer) {
        for (const SourceLine& source : block.lines) {
            const String& verb = source.words[0];
            if (verb == "play") continue;
            if (outer.depth > 8) source.Fail("A sound can't contain itself.");
            if (verb == "notes") {
                AddNotes(Statement(source, NotesForm), outer);
                continue;
            }
            if (verb == "cue") {
                AddPhrase(Statement(source, CueForm), outer);
                continue;
            }
            const Statement line(source, verb == "put" ? PutForm : LayerForms());
            for (const Placement& placement : PlacementsOf(line, outer)) {
                if (verb == "put")
                    AddLines(_library.Get("sound", line.names[0], line), placement);
                else
                    _mix.Add(RenderLayer(line, placement.voicing, _rate, _random), placement.seconds, placement.gain,
                        placement.pan);
            }
        }
    }

    // One for each time that the line sounds: "repeat" spaces them evenly, "scatter" at random.
    std::vector<Placement> PlacementsOf(const Statement& line, Placement first) {
        first.depth++;
        first.seconds += line.Number("at", 0);
        first.gain *= line.Number("gain", 1);
        first.pan += line.Number("pan", 0);
        first.voicing.pitch *= line.Number("pitch", 1) * (1 + Around(_isVaried ? 0.07f : 0));
        first.voicing.stretch *= 1 + Around(_isVaried ? 0.1f : 0);
        const float count = line.Number("scatter", line.Number("repeat", 1));
        if (count < 1 || count > 5000) line.Fail("A line sounds 1 to 5000 times.");

        std::vector<Placement> placements(count, first);
        for (int32_t i = 0; Placement & own : placements) {
            own.seconds += line.Number("repeat", 0, 1) * i;
            own.gain *= std::pow(line.Number("repeat", 1, 2), i);
            own.voicing.pitch *= std::pow(line.Number("repeat", 1, 3), i++);
            if (!line.Has("scatter")) continue;
            own.seconds += NextFraction(_random) * line.Number("scatter", _loopSeconds > 0 ? _loopSeconds : 1, 1);
            own.gain *= 0.65f + Around(0.35f);
            own.pan = std::clamp(own.pan + Around(0.8f), -1.0f, 1.0f);
            own.voicing.pitch *= std::exp2(Around(0.4f));
        }
        return placements;
    }

    // Swing delays the second half of each beat.
    float SecondsAt(float beats) const {
        const float fraction = beats - std::floor(beats);
        return (beats + _recipe.heading.Number("swing", 0) * (1 - std::abs(2 * fraction - 1))) * _beat;
    }

    // It sounds from each of the line's beats on.
    void AddPhrase(const Statement& line, const Placement& outer) {
        Placement placement = outer;
        placement.depth++;
        placement.gain *= line.Number("gain", 1);
        placement.semitonesUp += line.Number("up", 0);
        for (const float beats : line.numbers) {
            placement.beats = outer.beats + beats;
            AddLines(_library.Get("phrase", line.names[0], line), placement);
        }
    }

    void AddNotes(const Statement& line, const Placement& outer) {
        const Block& instrument = _library.Get("instrument", line.names[0], line);
        float beats = outer.beats + line.numbers[0];
        for (int32_t pass = 0; pass < std::min(line.Number("repeat", 1), 1000.0f); pass++)
            for (const auto& [word, numbers] : line.options) {
                if (word == "gain" || word == "pan" || word == "repeat" || word == "up") continue;
                if (word == "|") {
                    CheckBarLine(line, beats - outer.beats);
                    continue;
                }
                const float start = SecondsAt(beats);
                beats += line.numbers[1] * (numbers.empty() ? 1 : numbers[0]);
                if (word == "r") continue;
                for (const String& note : word.Split("+")) {
                    const float gain = outer.gain * line.Number("gain", 1) * (numbers.size() > 1 ? numbers[1] : 1);
                    const Voicing voicing{FrequencyOf(line, note, outer.semitonesUp + line.Number("up", 0)), 1,
                        (SecondsAt(beats) - start) * 0.9f};
                    _mix.Add(RenderNote(instrument, voicing), outer.seconds + start, gain * (1 + Around(0.1f)),
                        outer.pan + line.Number("pan", 0));
                }
            }
    }

    void CheckBarLine(const Statement& line, float beats) const {
        const float bar = _recipe.heading.Number("bar", 4), over = beats - std::round(beats / bar) * bar;
        if (std::abs(over) > 0.01f) line.Fail(Format("The bar line at beat {0} is {1} beats off.", beats, over));
    }

    // Music repeats few notes, so they are cached.
    const std::vector<float>& RenderNote(const Block& instrument, const Voicing& voicing) {
        std::vector<float>& note = _notes[{&instrument, voicing.pitch, std::lround(*voicing.noteLength * 100)}];
        if (!note.empty()) return note;
        for (const SourceLine& source : instrument.lines) {
            const Statement line(source, LayerForms());
            const std::vector<float> layer = RenderLayer(line, voicing, _rate, _random);
            const size_t start = std::max(line.Number("at", 0), 0.0f) * _rate;
            const float gain = line.Number("gain", 1);
            note.resize(std::max(note.size(), start + layer.size()));
            for (size_t i = 0; i < layer.size(); i++) note[start + i] += layer[i] * gain;
        }
        return note;
    }

    const BlockLibrary& _library;
    const SoundRecipe& _recipe;
    const bool _isVaried, _isWide;
    const int32_t _rate;
    const float _beat, _loopSeconds; // in seconds
    Mixdown _mix;
    std::minstd_rand _random;
    std::map<std::tuple<const Block*, float, long>, std::vector<float>> _notes;
};

} // namespace

AudioSamples Synthesize(const BlockLibrary& library, const SoundRecipe& recipe, int32_t variant) {
    return Synthesizer(library, recipe, variant).Run();
}

} // namespace Engine::Synthesis
