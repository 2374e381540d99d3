#include "Preview/ViewPreview.h"
#include "Scene/Application.h"
#include "Startup/RootScopeEntry.h"
#include "Startup/StartOption.h"
#include "Text/Format.h"

namespace Roomfall {

static Async<> ShowViews(Jub::DI::IScope& root, String name) {
    const List<String> paths = ViewPreview::FindViews(name);
    if (paths.IsEmpty()) throw FormatException(Format("There is no view or folder of views named '{0}'.", name));
    const auto preview = root.Resolve<ViewPreview>();
    preview->Show(paths);
    for (int32_t frame = 0; frame < 2; frame++) co_await Application::Get().NextFrame();
    for (const String& fault : preview->FindFaults()) fprintf(stderr, "%s\n", fault.CString());
}

static const RootScopeEntry viewPreviewRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<ViewPreview>([](Jub::DI::IScope&) { return std::make_shared<ViewPreview>(); });
});

static const StartOption viewOption("--view",
    {.valueName = "NAME", .help = "show a view, a folder of views or 'all' with sample values", .instead = ShowViews});

} // namespace Roomfall
