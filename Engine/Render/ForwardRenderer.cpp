#include "Render/ForwardRenderer.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Input/Input.h"
#include "Render/RenderQuality.h"
#include "Render/Renderer.h"
#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(RenderPassEvent, VALUES(BeforeOpaques, BeforeTransparents, AfterTransparents))
DESCRIBE(RenderFeature, FIELDS(name, isActive, event))
DESCRIBE(ForwardRenderer, FIELDS(layerMask, features))
static const AssetKind forwardRendererKind{Tag<ForwardRenderer>()};

namespace {

constexpr int32_t ShadowMapSize = 2048;

// Gives shaders the point and spot lights that matter most to this view, three vectors each: position and range,
// colour and whether it is a flash, and the cone. Shaders/Lights.glsl reads them.
void SetUpForwardLights(CommandBuffer& commands, const CullingResults& visible) {
    std::vector<Light*> lights = visible.lights;
    std::erase_if(
        lights, [](const Light* light) { return light->type == LightType::Directional || light->range <= 0; });
    std::ranges::stable_sort(lights, std::greater(), [&](const Light* light) {
        return light->intensity * light->range / (Distance(light->Position(), visible.Eye()) + light->range);
    });
    const RenderQuality& quality = RenderQuality::Current();
    lights.resize(std::min<size_t>(lights.size(), std::clamp(quality.lightCount, 0, RenderQuality::MostLights)));

    std::vector<Vector4> data;
    for (const Light* light : lights) {
        const Vector3 position = light->Position(), direction = light->Direction();
        const Vector3 color = Vector3{light->color.r, light->color.g, light->color.b} * light->intensity;
        const float cosine = light->type == LightType::Spot ? std::cos(light->spotAngle * float(M_PI / 360)) : -2;
        data.insert(data.end(),
            {{position.x, position.y, position.z, light->range}, {color.x, color.y, color.z, float(light->isFlash)},
                {direction.x, direction.y, direction.z, cosine}});
    }
    commands.Add(CommandBuffer::SetValue{"lights", std::move(data)});
    commands.Add(CommandBuffer::SetValue{"lightCount", int32_t(lights.size())});
    commands.Add(CommandBuffer::SetKeyword{"PIXEL_LIGHTS", quality.hasPixelLights});
}

} // namespace

ForwardRenderer::ForwardRenderer(const String& path) {
    if (!Files::Exists(ContentFile(path + ".json"))) return;
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<ForwardRenderer>(), this);
}

ForwardRenderer& ForwardRenderer::Standard() {
    static const String path = "Rendering/Forward";
    return Application::Get().GetAssets().Get<ForwardRenderer>(path);
}

Areas ForwardRenderer::Render(RenderDevice& device, std::span<Camera* const> cameras) {
    std::vector<Camera*> bases(cameras.begin(), cameras.end());
    std::erase_if(bases, [](const Camera* camera) { return camera->type != CameraType::Base; });
    std::ranges::stable_sort(bases, {}, &Camera::depth);
    // What a rehearsal has been given is not in the textures.
    if (std::exchange(_device, &device) != &device) _pictures.clear();
    Areas changed;
    for (const Camera* camera : bases) {
        const bool isFinished = camera->DrawsOnScreen() && !Renderer::All().empty() && FinishPass::IsNeeded() &&
                                camera->clearMode <= ClearMode::Color;
        const auto target = isFinished ? _finish.Begin(camera->PixelSize())
                                       : CommandBuffer::SetTarget{camera->targetTexture, camera->targetDepth};
        const bool isAlone = std::ranges::count(bases, camera->targetTexture, &Camera::targetTexture) == 1;
        Areas drawn = DrawBase(device, *camera, target, isAlone);
        if (isFinished) drawn = _finish.Present(device, drawn);
        if (camera->DrawsOnScreen()) changed.Add(drawn);
    }
    const auto isGone = [](const auto& picture) {
        return !picture.second.camera || !picture.second.camera->IsActive();
    };
    if (std::erase_if(_pictures, isGone) > 0) {
        const Screen& screen = Input::Get().screen;
        changed.Add({0, 0, float(screen.width), float(screen.height)});
    }
    return changed;
}

Areas ForwardRenderer::DrawBase(
    RenderDevice& device, const Camera& camera, const CommandBuffer::SetTarget& target, bool isAlone) {
    Picture& picture = _pictures[camera.InstanceId()];
    const bool canBeKept = isAlone && camera.stack.IsEmpty() && camera.clearMode <= ClearMode::Color;
    if (!canBeKept) picture = {}; // others draw over it
    picture.camera = &camera;
    Areas changed = DrawCamera(device, camera, target, canBeKept ? &picture : nullptr);
    for (const Handle<Camera>& overlay : camera.stack)
        if (overlay && overlay->IsActive()) changed.Add(DrawCamera(device, *overlay, target, nullptr));
    return changed;
}

std::vector<std::string_view> ForwardRenderer::PassTags() const {
    std::vector<std::string_view> tags = RenderPipeline::PassTags();
    if (RenderQuality::Current().hasShadowMap) tags.push_back(ShadowCasterTag);
    return tags;
}

void ForwardRenderer::SetUpQuality(CommandBuffer& commands) {
    commands.Add(CommandBuffer::SetKeyword{"PIXEL_LIGHTS", RenderQuality::Current().hasPixelLights});
    SetUpShadowMap(commands);
}

bool ForwardRenderer::SetUpShadowMap(CommandBuffer& commands) {
    const bool hasShadows = RenderQuality::Current().hasShadowMap;
    commands.Add(CommandBuffer::SetKeyword{"FIGURE_SHADOWS", hasShadows});
    if (!hasShadows) return false;
    if (!_shadowMap)
        _shadowMap =
            std::make_unique<Texture>("Figure shadows", ShadowMapSize, ShadowMapSize, TextureFormat::ShadowMap);
    commands.Add(CommandBuffer::SetValue{"figureShadows", Handle(_shadowMap.get())});
    return true;
}

// Only figures cast these shadows, from nearly straight above; those of the scenery are baked.
bool ForwardRenderer::DrawFigureShadows(CommandBuffer& commands, const CullingResults& visible) {
    constexpr int32_t firstFigureQueue = 1900, lastFigureQueue = 1999;
    constexpr float side = 32, depth = 40, texel = side / ShadowMapSize; // in metres
    if (!SetUpShadowMap(commands)) return false;
    // The map moves by whole texels, or the edges of shadows would crawl.
    const Quaternion rotation = Quaternion::Euler({68, 35, 0});
    Vector3 center = rotation.Inverse() * (visible.Eye() - visible.cameraToWorld.Column(2) * (side * 0.35f));
    center = {std::round(center.x / texel) * texel, std::round(center.y / texel) * texel, center.z};
    const Matrix view = Matrix::Place(rotation * center, rotation, {1, 1, -1}).Inverse();
    const Matrix projection = Matrix::Orthographic({side, side}, -depth / 2, depth / 2);
    commands.Add(CommandBuffer::SetTarget{.depth = _shadowMap.get()});
    commands.Add(CommandBuffer::Clear{.depth = 1});
    commands.Add(CommandBuffer::SetCamera{view, projection});
    visible.Draw(commands,
        {.tag = ShadowCasterTag, .layerMask = layerMask, .minQueue = firstFigureQueue, .maxQueue = lastFigureQueue});
    commands.Add(CommandBuffer::SetValue{"figureShadowMatrix", projection * view});
    return true;
}

Areas ForwardRenderer::DrawCamera(
    RenderDevice& device, const Camera& camera, const CommandBuffer::SetTarget& target, Picture* picture) {
    const CullingResults visible(camera);
    if (!visible.Items().empty() && DrawFigureShadows(_shadowCommands, visible)) _shadowCommands.Add(target);
    const bool isSolid = camera.type == CameraType::Base && camera.clearMode <= ClearMode::Color;
    if (camera.clearMode != ClearMode::Nothing)
        _commands.Add(CommandBuffer::Clear{isSolid ? std::optional(camera.backgroundColor) : std::nullopt, 1});
    _commands.Add(CommandBuffer::SetCamera{visible.view, visible.projection});
    SetUpForwardLights(_commands, visible);
    for (const auto& [name, value] : visible.globals) _commands.Add(CommandBuffer::SetValue{name, value});

    RunFeatures(_commands, RenderPassEvent::BeforeOpaques, camera, visible);
    for (const std::string_view tag : {ForwardTag, UnlitTag})
        visible.Draw(_commands, DrawSettings::Opaque(tag, layerMask));
    RunFeatures(_commands, RenderPassEvent::BeforeTransparents, camera, visible);
    for (const std::string_view tag : {ForwardTag, UnlitTag})
        visible.Draw(_commands, DrawSettings::Transparent(tag, layerMask));
    RunFeatures(_commands, RenderPassEvent::AfterTransparents, camera, visible);

    const Texture* texture = target.color ? target.color.Get() : device.screen.Get();
    const Vector2 size = texture ? Vector2{float(texture->width), float(texture->height)} : camera.PixelSize();
    const int32_t id = texture ? texture->InstanceId() : 0;
    const bool isKept = picture && std::exchange(picture->texture, id) == id && id != 0;
    Areas changed({0, 0, size.x, size.y});
    std::optional<Areas> different =
        picture ? picture->history.Compare(_commands, size, _shadowCommands) : std::nullopt;
    const bool knowsShadows = camera.showsStandingFigures || !RenderQuality::Current().hasShadowMap;
    if (different && (different->IsEmpty() || knowsShadows)) changed = std::move(*different);
    if (!isKept || !changed.IsEmpty()) {
        CommandBuffer start;
        if (camera.type == CameraType::Base) start.Add(target);
        if (isKept) start.Add(CommandBuffer::SetClip{changed.Bounds()});
        device.Execute(_shadowCommands);
        device.Execute(start);
        device.Execute(_commands);
    }
    _commands.Reset();
    _shadowCommands.Reset();
    return changed;
}

void ForwardRenderer::RunFeatures(
    CommandBuffer& commands, RenderPassEvent event, const Camera& camera, const CullingResults& visible) const {
    for (const auto& feature : features) {
        if (!feature || !feature->isActive || feature->event != event) continue;
        commands.Add(CommandBuffer::BeginScope{feature->name});
        Guard([&] { feature->Execute(commands, camera, visible); });
        commands.Add(CommandBuffer::EndScope{});
        commands.Add(CommandBuffer::SetCamera{visible.view, visible.projection});
    }
}

} // namespace Engine
