#include "Scene/Assets.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"

namespace Engine {

static const AssetKind* kinds = nullptr;

AssetKind::AssetKind(TypeFunction type, std::shared_ptr<void> (*make)(const String* path))
    : type(type), make(make), next(kinds) {
    kinds = this;
}

const AssetKind* AssetKind::Find(const Type& type) {
    const AssetKind* kind = kinds;
    while (kind && !(kind->type() == type)) kind = kind->next;
    return kind;
}

void* Assets::Get(const Type& type, const String& path) {
    if (const auto* known = _assets.GetOrAdd(&type).Find(path)) {
        if (!*known) throw FormatException("The " + type.name + " " + path + " needs itself.");
        return known->get();
    }
    const AssetKind* kind = AssetKind::Find(type);
    if (!kind) throw InvalidOperationException("A " + type.name + " is nothing that the content folder has.");
    _assets.Get(&type).Add(path, nullptr); // being read, which may add others
    std::shared_ptr<void> asset;
    if (path != nullptr) Guard([&] { asset = kind->make(&path); });
    if (!asset) asset = kind->make(nullptr);
    return (_assets.Get(&type).Get(path) = std::move(asset)).get();
}

void AssetReader::ReadReference(const AuthoredValue& value, const Type& type, void* to) {
    if (type.kind != Kind::Handle || value.kind != AuthoredValue::Kind::Text || !AssetKind::Find(type.element()))
        return AuthoredReader::ReadReference(value, type, to);
    type.Refer(to, Application::Get().GetAssets().Get(type.element(), value.text));
}

AuthoredFile ReadContent(const String& path) {
    const String file = path + ".json";
    return AuthoredFile(file, Files::Read(Files::PathBelow(Folders::Current().content, file)));
}

} // namespace Engine
