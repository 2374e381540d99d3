#include "Bindings/UIBindings.h"
#include "Environment/SystemCalls.h"
#include "Types/Describe.h"
#include "Ui/Events.h"
#include "Ui/Label.h"

namespace Kvd::Ibo::UI::Meta {

// Opens the web address of a <link> that is clicked in a label, which must catch the pointer. Not used by the game.
class TextLinkHandler final : public Mvvm::StaticBindingBehaviour, public IPointerClickHandler {
public:
    Handle<Label> text;

private:
    void OnPointerClick(const PointerEvent& event) override {
        if (!text) throw InvalidOperationException("text cannot be empty");
        const String link = text->LinkAt(event.position), name = text->Object().name;
        if (link.IsNull()) return;
        if (link == "") throw InvalidDataException("Link in text of gameobject '" + name + "' is empty");
        if (!IsOpenableUrl(link) || !link.ToLower().StartsWith("http"))
            throw InvalidDataException("Link '" + link + "' in text of gameobject '" + name + "' is invalid");
        if (const auto open = bindingContext() ? bindingContext()->Get<OpenUrl>() : nullptr) (*open)(link);
    }
};
DESCRIBE(TextLinkHandler, BASE(Mvvm::StaticBindingBehaviour) FIELDS(text))

} // namespace Kvd::Ibo::UI::Meta
