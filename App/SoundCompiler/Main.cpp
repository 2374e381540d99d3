#include "Files/Files.h"
#include "Files/Folders.h"
#include "Synthesis/Mixdown.h"
#include "Synthesis/Synthesize.h"
#include "Tasks/MainThread.h"
#include "Tasks/Workers.h"
#include "Text/Format.h"

namespace {

constexpr const char* Usage = R"(Usage: sound-compiler CONTENT OUTPUT
Synthesizes the recipes in CONTENT/Sounds into OUTPUT/Recordings, and measures them in OUTPUT/Recordings/Figures.txt.
)";

// Returns its line of the report.
String Compile(const BlockLibrary& library, const String& id, const String& output) {
    const SoundRecipe recipe(library.Get("sound", id));
    for (const String& piece : recipe.pieces) library.Get("sound", piece, recipe.heading);
    if (!recipe.pieces.empty()) return "";
    Synthesis::SoundFigures figures;
    for (int32_t variant = recipe.variants - 1; variant >= 0; variant--) {
        const AudioClip clip(Synthesis::Synthesize(library, recipe, variant));
        clip.SaveWave(Files::PathBelow(output, recipe.ClipPath(variant) + ".wav"));
        figures = Synthesis::SoundFigures::Measure(*clip.samples(), recipe.loops);
    }
    return Format("{0,-28}{1,8:F2}{2,7:F2}{3,10:F3}{4,8:F0}{5,7:F3}\n", id, figures.seconds, figures.peak,
        figures.loudness, figures.brightness, figures.edge);
}

} // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        fputs(Usage, stderr);
        return 2;
    }
    static std::atomic<bool> hasFailed = false;
    SetUnhandledErrorHandler([](const std::exception_ptr& error) {
        fprintf(stderr, "error: %s\n", ErrorText(error).CString());
        hasFailed = true;
    });
    Guard([&] {
        Folders::SetCurrent({"", "", "", arguments[1]});
        const String output = arguments[2];
        Files::CreateFolder(output + "/Recordings");
        const BlockLibrary library("Sounds/*.sound");
        const std::vector<String> ids = library.Names("sound");
        std::vector<String> lines(ids.size());
        // Each core takes the next sound when it is free, as one piece of music takes longer than most other sounds.
        std::atomic<size_t> next = 0;
        ParallelFor(Workers::CountCores(), 1, [&](int32_t, int32_t) {
            for (size_t i; (i = next++) < ids.size();) Guard([&] { lines[i] = Compile(library, ids[i], output); });
        });
        MainThread::RunPosted(); // reports the errors of the other threads
        std::string report = "sound                        seconds   peak  loudness   hertz   edge\n";
        for (const String& line : lines) report += line.View();
        if (!hasFailed) Files::Write(output + "/Recordings/Figures.txt", report);
    });
    return hasFailed;
}
