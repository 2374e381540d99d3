#include "Bindings/ResourcesAssetProvider.h"
#include "Mvvm/ValueConverter.h"
#include "Render/Sprite.h"

namespace Kvd::Mvvm {

// The sprite that lies there, or none.
struct PathToSpriteConverter final : SourceToTargetConverter<String, Handle<Sprite>> {
protected:
    Handle<Sprite> From(const String& path, const BindingContext& context) override {
        return path.IsNullOrEmpty() ? nullptr : GetAssetProvider<IAssetProvider>(context)->Load<Sprite>(path);
    }
};
DESCRIBE(PathToSpriteConverter, BASE(ValueConverter))

} // namespace Kvd::Mvvm
