#pragma once
#include "Render/Camera.h"
#include "Tasks/Async.h"

// Fills a texture with a colour when its object comes to life, for views that show it before anything is drawn on it.
// Not used by the game.
class RenderTextureSetup : public Component {
public:
    Handle<Texture> renderTexture;
    Color backgroundColor;

protected:
    void Awake() override { Clear().Detach(); }

private:
    Async<> Clear();
};
DESCRIBED(RenderTextureSetup)
