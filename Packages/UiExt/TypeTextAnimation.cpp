#include "UiExt/TypeTextAnimation.h"

#include "Types/Describe.h"
#include "Ui/Label.h"

namespace Kvd::UiExt {

DESCRIBE(TypeTextAnimation, BASE(Component) PROPERTIES(progress))

void TypeTextAnimation::MarkLabel() const {
    if (auto* const label = Object().GetComponent<Label>()) label->MarkChanged();
}

// The mesh has four vertices for each glyph, once for each of shadow, outline and face, and then for each icon.
void TypeTextAnimation::ModifyMesh(GraphicMesh& mesh) {
    const TextLayout& layout = Object().RequireComponent<Label>().GetTextLayout();
    const auto hideQuad = [&](size_t quad) {
        for (size_t i = 4 * quad; i < 4 * quad + 4; i++) mesh.vertices[i].color.a = 0;
    };
    const auto isHidden = [&](int32_t character) { return _progress * layout.characters.Count() <= character; };
    const size_t glyphQuads = mesh.vertices.size() / 4 - layout.icons.Count();
    for (int32_t i = 0; i < layout.characters.Count(); i++)
        for (int32_t quad = 0; isHidden(i) && quad < layout.characters[i].quadCount; quad++)
            for (size_t layer = 0; layer < glyphQuads; layer += layout.quads.Count())
                hideQuad(layer + layout.characters[i].firstQuad + quad);
    for (int32_t i = 0; i < layout.icons.Count(); i++)
        if (isHidden(layout.icons[i].character)) hideQuad(glyphQuads + i);
}

} // namespace Kvd::UiExt
