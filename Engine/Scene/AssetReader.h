#pragma once
#include "Text/Authored.h"

namespace Engine {

class SceneObject;
class Templates;

// Reads authored files that refer to assets and, as "/Views/Label", to templates.
class AssetReader : public AuthoredReader {
public:
    // Reads with these templates or, without any, with those of the application.
    explicit AssetReader(const AuthoredFile& file, Templates* templates = nullptr)
        : AuthoredReader(file), _templates(templates) {}

protected:
    void ReadReference(const AuthoredValue& value, const Type& type, void* to) override;
    // Reads a colour, which may be a name of the palette.
    Color ReadColor(const AuthoredValue& value) override;
    // Sets a reference to an object, or to its component of the wanted type.
    void Refer(const AuthoredValue& value, const Type& type, void* to, const SceneObject& object);
    const SceneObject& GetTemplate(const String& path) const;

private:
    Templates* _templates;
};

// Reads a file of the content folder by its path without the extension.
AuthoredFile ReadContent(const String& path);
} // namespace Engine
