#pragma once
#include "Models/ModelData.h"
#include "Scene/SceneObject.h"

namespace Engine::Modelling {

// Creates the objects of a model below its owner: its bones if they are wanted, its marks, and a collider for each
// solid. Those in `objects` from an earlier call are reused by name or destroyed. Afterwards `objects` has all of them,
// the bones first and in the model's order.
void BuildModelObjects(
    SceneObject& owner, const ModelData& model, bool hasBones, int32_t solidLayer, List<Handle<SceneObject>>& objects);

} // namespace Engine::Modelling
