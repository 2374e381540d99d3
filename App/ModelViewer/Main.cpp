#include "Files/Folders.h"
#include "Helion/PipelineBase.h"
#include "Input/Input.h"
#include "ModelViewer/ModelViews.h"
#include "Render/DrawScene.h"
#include "Scene/Application.h"
#include "Text/AnyText.h"
#include "Text/Parse.h"

namespace {

constexpr const char* Usage = R"(Usage: show-model FILE.png MODEL... [options]
Saves a picture of models of Content/Models. One model is shown from four sides, several side by side.
  --clip A,B,...      show the first model playing these clips, a strip of frames for each
  --frames N          frames in a strip (8)
  --turn DEGREES      how far the models are turned from facing the camera
  --detail 0|1|2      level of detail (0)
  --palette NAME      the colours of a region
  --quality 0|1|2     the engine's quality level (0)
  --pipeline PATH     draw with the studio pipeline, such as Rendering/Studio
  --steps A,B,...     and with only these of its post-processing steps
  --add TEMPLATE      put a template into the picture, such as lights
  --room              bake the models as scenery
  --scene             MODEL names a "scene" block
  --eye X,Y,Z         where the camera stands, in place of a view that fits
  --look PITCH,YAW    and how it is turned, in degrees
  --fov DEGREES       and its field of view (60)
)";

Vector3 ParseVector(const String& text) {
    const List<String> parts = (text + ",0,0").Split(",");
    return {Parse<float>(parts[0]), Parse<float>(parts[1]), Parse<float>(parts[2])};
}

void ReadOption(const String& name, const String& value, Roomfall::ModelViewOptions& options) {
    if (name == "--clip")
        options.clips = value.Split(",", true);
    else if (name == "--frames")
        options.frames = std::clamp(Parse<int32_t>(value), 1, 32);
    else if (name == "--turn")
        options.turn = Parse<float>(value);
    else if (name == "--detail")
        options.detail = Parse<int32_t>(value);
    else if (name == "--quality")
        options.quality = Parse<int32_t>(value);
    else if (name == "--pipeline")
        options.pipeline = value;
    else if (name == "--steps")
        options.steps = value.Split(",", true);
    else if (name == "--add")
        options.extra = value;
    else if (name == "--palette")
        options.palette = value;
    else if (name == "--eye")
        options.eye = ParseVector(value);
    else if (name == "--look")
        options.look = ParseVector(value);
    else if (name == "--fov")
        options.fieldOfView = Parse<float>(value);
    else
        throw FormatException(Usage);
}

Roomfall::ModelViewOptions ReadOptions(int count, char** arguments) {
    Roomfall::ModelViewOptions options;
    for (int i = 2; i < count; i++) {
        const String word = arguments[i];
        if (word == "--room")
            options.isRoom = true;
        else if (word == "--scene")
            options.isScene = true;
        else if (word.StartsWith("--"))
            ReadOption(word, arguments[++i], options); // the value is absent after the last argument
        else
            options.models.Add(word);
    }
    if (options.models.IsEmpty()) throw FormatException(Usage);
    return options;
}

std::unique_ptr<RenderPipeline> ActivateStudioPipeline(const Roomfall::ModelViewOptions& options) {
    const auto config = Kvd::Helion::PipelineConfig::Load(options.pipeline);
    if (config->postProcessAsset && options.steps != nullptr)
        for (auto& step : config->postProcessAsset->steps)
            step.isEnabled = options.steps.Contains(ToText(Any(step.type)));
    for (Camera* camera : Application::Get().FindComponents<Camera>()) {
        auto& info = camera->Object().AddComponent<Kvd::Helion::CameraInfo>();
        info.copyDepthAfter = info.renderPostProcess = true;
    }
    auto pipeline = std::make_unique<Kvd::Helion::PipelineBase>(config);
    pipeline->Activate();
    return pipeline;
}

void SavePicture(const String& file, const Roomfall::ModelViewOptions& options) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    Input input;
    constexpr int32_t width = 1280, height = 720;
    constexpr float frameHeight = 1.56f; // of a frame in a strip, in widths of one
    input.screen.width = width;
    input.screen.height =
        options.clips.IsEmpty() ? height : options.clips.Count() * (width * frameHeight / options.frames);
    const auto surface = Surface::OpenInMemory(input.screen.width, input.screen.height);
    const auto device = RenderDevice::Open(*surface);
    Application application;
    Roomfall::BuildModelView(application.ActiveScene().Add("View"), options);
    const auto pipeline = options.pipeline == nullptr ? nullptr : ActivateStudioPipeline(options);
    application.RunFrame(0);
    DrawCameras(*device);
    surface->Read().SavePng(file);
}

} // namespace

int main(int count, char** arguments) {
    static int errors = 0;
    SetUnhandledErrorHandler([](const std::exception_ptr& error) {
        fprintf(stderr, "%s\n", ErrorText(error).CString());
        errors++;
    });
    Guard([&] { SavePicture(count > 1 ? arguments[1] : "", ReadOptions(count, arguments)); });
    return errors > 0;
}
