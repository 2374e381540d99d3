#include "Scene/Assets.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Scene/ThemeColors.h"

namespace Engine {

const AssetKind* AssetKind::Find(const Type& type) {
    for (const AssetKind* kind : All())
        if (kind->type() == type) return kind;
    return nullptr;
}

Assets::Asset& Assets::Find(const Type& type, const String& path) {
    if (Asset* known = _assets.GetOrAdd(&type).Find(path)) {
        if (!known->object) throw FormatException("The " + type.name + " " + path + " needs itself.");
        return *known;
    }
    const AssetKind* kind = AssetKind::Find(type);
    if (!kind) throw InvalidOperationException("A " + type.name + " is nothing that the content folder has.");
    _assets.Get(&type).Add(path, {}); // being read, which may add others
    Asset asset;
    try {
        if (path != nullptr) asset.object = kind->make(&path);
    } catch (...) {
        asset.error = std::current_exception();
    }
    if (!asset.object) asset.object = kind->make(nullptr);
    return _assets.Get(&type).Get(path) = std::move(asset);
}

void* Assets::Get(const Type& type, const String& path) {
    Asset& asset = Find(type, path);
    if (asset.error && !std::exchange(asset.isReported, true)) onError(asset.error);
    return asset.object.get();
}

void* Assets::Load(const Type& type, const String& path) {
    const Asset& asset = Find(type, path);
    if (asset.error) std::rethrow_exception(asset.error);
    return asset.object.get();
}

bool Assets::SetVersion(const String& path, const String& version) {
    if (std::exchange(_versions.GetOrAdd(path), version) == version) return false;
    for (auto& [type, assets] : _assets)
        if (Asset* asset = assets.Find(path)) {
            _outdated.push_back(std::move(asset->object));
            assets.Remove(path);
        }
    return true;
}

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

List<String> ContentFilesBelow(const String& folder) {
    constexpr std::string_view ending = ".json";
    const String content = Folders::Current().content;
    List<String> paths;
    for (const String& file : Files::Below(Files::PathBelow(content, folder)))
        if (file.EndsWith(ending))
            paths.Add(file.View().substr(0, file.View().size() - ending.size()).substr(content.View().size() + 1));
    return paths;
}

AuthoredFile ReadContent(const String& path) {
    const String file = path + ".json";
    return AuthoredFile(file, Files::Read(ContentFile(file)));
}

} // namespace Engine
