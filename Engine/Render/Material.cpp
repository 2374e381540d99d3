#include "Render/Material.h"

#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/Color.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Material, FIELDS(shader, keywords))
static const AssetKind materialKind{Tag<Material>()};

static ShaderValue ReadShaderValue(AssetReader& reader, const AuthoredValue& value) {
    if (value.kind == AuthoredValue::Kind::List) return reader.Read<Vector4>(value);
    if (value.kind != AuthoredValue::Kind::Text) return reader.Read<float>(value);
    if (!value.text.StartsWith("#")) return reader.Read<Handle<Texture>>(value);
    return std::bit_cast<Vector4>(reader.Read<Color>(value));
}

Material::Material(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader reader(file);
    reader.ReadMembers(file.Root(), TypeOf<Material>(), this, {"values"});
    if (!shader) file.Fail(file.Root(), "A material needs a shader.");
    if (const AuthoredValue* written = file.Root().Find("values"))
        for (const auto& [name, value] : written->members) values.Set(name, ReadShaderValue(reader, value));
}

Material::Material() : Material(Application::Get().GetAssets().Get<Shader>(nullptr)) {}

std::unique_ptr<Material> Material::Clone() const {
    auto clone = std::make_unique<Material>(*shader);
    clone->values = values.Clone();
    clone->keywords = keywords.Clone();
    return clone;
}

} // namespace Engine
