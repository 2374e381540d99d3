#pragma once
#include "Overlays/BuildTagModel.h"
#include "Ui/Label.h"

namespace Kvd::BuildTag {

// Shows the lines of a model.
class BuildTagView final : public Component, public IUpdate {
public:
    Handle<Label> text;
    float updateTimeEverySecs = 1; // for the clock
    int32_t lastLineSpaces = 5;    // before the last line, which a round corner of the screen would cut

    std::shared_ptr<const BuildTagModel> model;

private:
    void Update() override;

    double _nextUpdateTime = 0; // unscaled
    int32_t _dataVersion = -1;
};
DESCRIBED(BuildTagView)

} // namespace Kvd::BuildTag
