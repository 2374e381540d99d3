/*
 * Compares frames of 300 animated characters with a loop that sets the angles of equally many
 * parts directly. AddCharacters writes a clip and a controller as JSON into a temporary folder,
 * makes that the current folder, loads the controller by name and gives each character its own
 * animator. The measurement runs twice, with a clip that loops and with one that ends, each time
 * in a new application.
 */
#include "Animation/Animator.h"
#include "Benchmarks/Support/Compare.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"

namespace {

constexpr int Parts = 20;

// Animators of this many characters, whose parts swing for ever or for a moment only.
void AddCharacters(Application& application, int count, bool loops) {
    const Tests::TempFolder folder;
    Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), folder.Path()});
    std::string tracks;
    for (int i = 0; i < Parts; i++)
        for (const char* axis : {"x", "y", "z"})
            tracks += std::string(tracks.empty() ? "" : ",") + R"({ "component": "Transform", "path": ")" +
                      std::to_string(i) + R"(", "member": "localEulerAngles.)" + axis +
                      R"(", "curve": { "keys": [[0, 0], [0.01, 30], [0.02, 0]] } })";
    Files::Write(folder / "Swing.json",
        std::string(R"({ "loops": )") + (loops ? "true" : "false") + R"(, "tracks": [)" + tracks + "] }");
    Files::Write(folder / "Character.json", R"({ "parameters": [["go", "Bool"]], "layers": [ { "name": "Base",
        "states": [ { "name": "Swing", "clip": "Swing", "transitions": [ { "to": "Swing", "when": [["go"]] } ] } ] } ] })");

    const Handle<AnimatorController> controller = &application.GetAssets().Get<AnimatorController>("Character");
    for (int i = 0; i < count; i++) {
        SceneObject& object = application.ActiveScene().Add("character");
        // The names 0 to 19 are the paths that the tracks above use, so both must count alike.
        for (int part = 0; part < Parts; part++) object.AddChild(std::to_string(part));
        object.AddComponent<Animator>().controller(controller);
    }
}

} // namespace

// Beside a plain loop that turns the same parts by the same curves.
BENCH(animation, Animators) {
    constexpr int count = 300;
    Curve curve;
    curve.keys = {{0, 0}, {0.01f, 30}, {0.02f, 0}};
    float time = 0;
    for (const bool loops : {true, false}) {
        Application application;
        AddCharacters(application, count, loops);
        std::vector<std::unique_ptr<SceneObject>> plain;
        for (int i = 0; i < count * Parts; i++) plain.push_back(std::make_unique<SceneObject>());
        // The plain loop turns its parts in both cases. Without loops the swing of 0.02 s is over
        // after some 20 frames of 0.001, so the animators are then at rest and must stay far below
        // the loop.
        Bench::Compare(loops ? "300 animators that move 20 parts each" : "300 animators at rest", loops ? 2.5 : 0.4,
            count, [&] { application.RunFrame(0.001); }, [&] {
            time = std::fmod(time + 0.001f, 0.02f);
            for (const auto& part : plain)
                part->transform.localEulerAngles({curve.Evaluate(time), curve.Evaluate(time), curve.Evaluate(time)});
        });
    }
}
