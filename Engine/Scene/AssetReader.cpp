#include "Scene/AssetReader.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Scene/Application.h"
#include "Scene/ThemeColors.h"

namespace Engine {

const SceneObject& AssetReader::GetTemplate(const String& path) const {
    return (_templates ? *_templates : Application::Get().GetTemplates()).Get(path);
}

void AssetReader::ReadReference(const AuthoredValue& value, const Type& type, void* to) {
    if (type.kind != Kind::Handle || value.kind != AuthoredValue::Kind::Text)
        return AuthoredReader::ReadReference(value, type, to);
    if (AssetKind::Find(type.element()))
        return type.Refer(to, Application::Get().GetAssets().Get(type.element(), value.text));
    if (value.text.StartsWith("/")) return Refer(value, type, to, GetTemplate(value.text.Substring(1)));
    AuthoredReader::ReadReference(value, type, to);
}

Color AssetReader::ReadColor(const AuthoredValue& value) {
    if (const std::optional<Color> color = ThemeColors::TryParseColor(value.text)) return *color;
    _file.Fail(value, "\"" + value.text + "\" is no colour.");
}

void AssetReader::Refer(const AuthoredValue& value, const Type& type, void* to, const SceneObject& object) {
    if (TypeOf<SceneObject>().Is(type.element())) return type.Refer(to, const_cast<SceneObject*>(&object));
    for (const auto& component : object.Components()) {
        const ExactObject exact = ExactOf(*component);
        if (void* wanted = exact.type->Cast(exact.object, type.element())) return type.Refer(to, wanted);
    }
    _file.Fail(value, "\"" + value.text + "\" has no " + type.element().name + ".");
}

AuthoredFile ReadContent(const String& path) {
    constexpr size_t largestFile = 4 << 20; // a downloaded one could otherwise take all memory
    const String file = path + ".json";
    return AuthoredFile(file, Files::Read(ContentFile(file), largestFile));
}

} // namespace Engine
