#include "Overlays/BuildTagView.h"

#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Kvd::BuildTag {

DESCRIBE(BuildTagView, BASE(Component) FIELDS(text, updateTimeEverySecs, lastLineSpaces))

void BuildTagView::Update() {
    const double now = Application::Get().GetTime().unscaled;
    if (!model || (_dataVersion == model->version() && now < _nextUpdateTime)) return;
    _dataVersion = model->version();
    _nextUpdateTime = now + updateTimeEverySecs;
    text->text(model->GetBuildTagsString(lastLineSpaces));
}

} // namespace Kvd::BuildTag
