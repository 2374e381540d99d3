#pragma once
#include "Render/SkinnedMeshRenderer.h"
#include "Scene/SceneObject.h"

// Puts the parts of characters, such as gear, on the bones of another skeleton, by their names.
namespace Utils::MeshBinder {

// What logs in its name. Not used by the game.
struct MeshBinderLogger {};

// Dresses a skeleton in all that the object shows. What stood on a bone itself moves to that bone. Returns the objects
// that are on the skeleton now; they are lit as the anchor is.
List<Handle<SceneObject>> BindToSkeleton(
    SceneObject& object, SceneObject& skeletonRoot, SceneObject* lightingAnchorOverrideRoot);

// The object and all below it; the first of each name.
Map<String, SceneObject*> GetBonesMap(SceneObject& source);
// Moves the skinned meshes below the target to the source, where they follow these bones. A bone that is not among them
// is replaced by the next one above it that is. Throws when the root bone is not among them.
void ReplaceBones(SceneObject& targetObject, SceneObject& sourceObject, const Map<String, SceneObject*>& bones);
// Moves the plain meshes below the target to the bones of the source that are named like their parents. They keep their
// places there.
void ReplaceParentBones(SceneObject& targetObject, SceneObject& sourceObject);

// Only if the skeleton has all of the renderer's bones.
bool ChangeParentAndAssignBasePartBonesToRenderer(SkinnedMeshRenderer& renderer, SceneObject& skeleton);

} // namespace Utils::MeshBinder
