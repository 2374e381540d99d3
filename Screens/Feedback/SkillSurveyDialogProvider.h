#pragma once
#include "DI/OwnScope.h"
#include "Feedback/SkillSurveyModel.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::SkillSurvey::Presentation {

// Asks a new player how well he knows shooters.
class SkillSurveyDialogProvider final : public IDisposable {
public:
    SkillSurveyDialogProvider(std::shared_ptr<SkillSurveyModel> model, OwnScope scope)
        : _model(std::move(model)), _scope(scope) {}
    void Dispose() override { _lifetime.Cancel(); }

    // Completes when he has answered; at once if the survey is off or was answered before.
    Async<> RunSkillSurveyDialog();

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    const std::shared_ptr<SkillSurveyModel> _model;
    const OwnScope _scope;
    CancellationSource _lifetime;
    mutable TaskScope _tasks;
};

} // namespace Kvd::SkillSurvey::Presentation

using Kvd::SkillSurvey::Presentation::SkillSurveyDialogProvider;
