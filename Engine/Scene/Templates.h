#pragma once
#include "Scene/SceneObject.h"

namespace Engine {

// Scene objects as they are written in the content folder, read once and kept to be copied. "Views/Button" is the file
// Views/Button.json:
//
//     { "name": "Button", "active": true, "layer": 5, "position": [0, 1, 0], "rotation": [0, 90, 0], "scale": [1, 1,
//     1],
//       "components": [ { "@type": "Spinner", "speed": 2, "target": "Body/Head" } ],
//       "children": [ { "template": "Views/Label", "name": "Title" } ] }
//
// "template" starts from a copy of another one; components and children that are there already are changed, others
// added. A reference to an object or a component is the object's path below the root ("" is the root), or
// "/Views/Label" for a template. One to an asset, such as a sprite, is its path.
class Templates {
public:
    // An error when there is none, or when it is faulty.
    const SceneObject& Get(const String& path);

    // The root objects of a scene: a file that holds a list of them.
    std::vector<std::unique_ptr<SceneObject>> ReadScene(const String& path);

    // Forgets all of them: handles to them read as none, and the files are read anew.
    void Clear() { _templates.Clear(); }

private:
    Map<String, std::unique_ptr<SceneObject>> _templates;
};

} // namespace Engine
