#pragma once
#include "Animation/Animation.h"
#include "Models/Figure.h"
#include "Render/Camera.h"

namespace Engine {

// Adds a child with a figure that plays a clip from this part of it on. Without a clip name the figure stands still.
Figure& AddActor(SceneObject& parent, const String& modelName, const String& clipName, float time);

// Builds a "scene" block of the model files below an object: a camera, baked scenery, and actors. Such scenes serve
// pictures and benchmarks. Returns the camera; throws a FormatException with file and line.
//
//     scene Fight eye .8 1.7 3.2 turn 0 -7 0 fov 60
//     room Lobby LobbyBelow
//     actor Lodger Shamble  0 0 8 turn 0 180 0 time .1 .3 row 3 2 0 0
//     held HeldDoorman Still  .3 -.3 .45
Camera& BuildModelScene(SceneObject& root, const String& name);

} // namespace Engine
