#include "Utils/Rendering/RenderTextureSetup.h"

#include "Scene/Application.h"
#include "Types/Describe.h"

DESCRIBE(RenderTextureSetup, BASE(Component) FIELDS(renderTexture, backgroundColor))

Async<> RenderTextureSetup::Clear() {
    // A camera that sees nothing draws its background alone.
    auto& camera = Object().AddComponent<Camera>();
    camera.targetTexture = renderTexture;
    camera.backgroundColor = backgroundColor;
    camera.cullingMask = 0;
    co_await Application::Get().EndOfFrame();
    camera.Destroy();
}
