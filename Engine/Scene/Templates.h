#pragma once
#include "Scene/SceneObject.h"

namespace Engine {

// Scene objects as they are written in the content folder, read once and cached to be copied. "Props/Fan" is the file
// Props/Fan.json:
//
//     { "name": "Fan", "active": true, "layer": 5, "position": [0, 1, 0], "rotation": [0, 90, 0], "scale": 2,
//       "components": [ { "@type": "Spinner", "speed": 2, "target": "Body/Head" }, "Rigidbody" ],
//       "children": [ { "template": "Props/Body", "name": "Body", "Head": { "active": false } } ] }
//
// "template" starts from a copy of another one. Components that the copy has are changed, others added; "children"
// adds. A member with a capital letter changes the nearest object of that name below, or the one at that path;
// "**/head" does it for any name. It fails when there is none. A reference to an object or a component is the object's
// path below the root ("" is the root), or "/Props/Body" for a template. One to an asset, such as a sprite, is its
// path. A TemplateShortForm adds further members.
class Templates {
public:
    // Returns the cached template; throws when it is missing or faulty.
    const SceneObject& Get(const String& path);

    // The root objects of a scene: a file that holds a list of them.
    std::vector<std::unique_ptr<SceneObject>> ReadScene(const String& path);

    // Clears the cache: handles to templates become null, and the files are read again.
    void Clear() { _templates.Clear(); }
    // Reads this template again at the next request. The old one stays alive while anything refers to it.
    void Forget(const String& path);

private:
    std::vector<std::unique_ptr<SceneObject>> _outdated;
    Map<String, std::unique_ptr<SceneObject>> _templates;
};

} // namespace Engine
