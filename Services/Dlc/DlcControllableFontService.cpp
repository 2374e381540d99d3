#include "Dlc/DlcControllableFontService.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Fonts/Font.h"
#include "Scene/AssetBundle.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Kvd::Features::DLC {

struct LocaleAssetToFontAssociation {
    String localeAsset, font;
};
DESCRIBED(LocaleAssetToFontAssociation)
DESCRIBE(LocaleAssetToFontAssociation, FIELDS(localeAsset, font))

struct LocalizedFontMapping {
    List<LocaleAssetToFontAssociation> associations;
};
DESCRIBED(LocalizedFontMapping)
DESCRIBE(LocalizedFontMapping, FIELDS(associations))

void DlcControllableFontService::Update() const {
    const String path = "Fonts/LocalizedFontMapping";
    if (!Files::Exists(ContentFile(path + ".json"))) return;
    const AuthoredFile file = ReadContent(path);
    const auto mapping = AuthoredReader(file).Read<LocalizedFontMapping>(file.Root());
    const auto found = std::ranges::find(mapping.associations, _localization->source()->selectedResourceFile(),
        &LocaleAssetToFontAssociation::localeAsset);
    if (found == mapping.associations.end()) return;
    if (auto* font = static_cast<Font*>(FindAsset(TypeOf<Font>(), found->font))) Font::fallbacks.value({font});
}

} // namespace Kvd::Features::DLC
