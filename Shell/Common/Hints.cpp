#include "Shell/Common/Hints.h"

#include "Rules/MetaScopeEntry.h"
#include "Shell/Common/MetaNavigator.h"
#include "Startup/RootScopeEntry.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(TextHintViewModel, BASE(IHintViewModel) PROPERTIES(text) ACTIONS(Hide) IMMUTABLE(text))

static const MetaScopeEntry hintsRegistration([](Jub::DI::IScopeConfiguration& scope) { scope.Bind<MetaNavigator>(); });

static const RootScopeEntry textHintsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<ShowTextHint>([](Jub::DI::IScope& scope) {
        return ShowTextHint([root = scope.Resolve<Root::IRootViewModel>()](const String& text) {
            // A player who presses a locked control again and again sees its hint once.
            for (const auto& old : root->hints())
                if (const auto same = std::dynamic_pointer_cast<TextHintViewModel>(old); same && same->text == text) {
                    same->Hide();
                    break;
                }
            root->ShowHint(std::make_shared<TextHintViewModel>(text)).Detach();
        });
    });
    scope.Share<ShowLocalizedTextHint>([](Jub::DI::IScope& scope) {
        const auto show = scope.Resolve<ShowTextHint>();
        const auto texts = scope.Resolve<ILocalization>();
        return ShowLocalizedTextHint(
            [show, texts](const LocalizedStringId& text) { (*show)(texts->GetStringSafe(text)); });
    });
});

} // namespace Kvd::Ibo::UI::Meta
