#include "Screens/Feedback/SkillSurveyDialogProvider.h"

#include "Records/Feedback.h"
#include "Rules/ClientGameAnalytics.h"
#include "Rules/MetaScopeEntry.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Streams/DescribeStreams.h"

namespace Kvd::SkillSurvey::Presentation {

using Rules::Skill;

// One of the three answers.
class SkillSurveyDialogStickerViewModel final {
public:
    SkillSurveyDialogStickerViewModel(Skill skill, ReactiveProperty<Skill> choice)
        : _skill(skill), _choice(std::move(choice)) {}

    bool isSelected() const { return _choice.value() == _skill; }
    void OnSelect() const { _choice.value(_skill); }

private:
    const Skill _skill;
    const ReactiveProperty<Skill> _choice;
};
DESCRIBED(SkillSurveyDialogStickerViewModel)
DESCRIBE(SkillSurveyDialogStickerViewModel, PROPERTIES(isSelected) ACTIONS(OnSelect))

// The only way out is to choose and confirm.
class SkillSurveyDialogViewModel final : public Ibo::UI::RootDialog<>, public Ibo::UI::ICustomBackButtonHandler {
    using Sticker = SkillSurveyDialogStickerViewModel;
    const ReactiveProperty<Skill> _choice{Skill::None};

public:
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::loadingScreen; }
    bool OnBackButtonPressed() override { return true; }

    const std::shared_ptr<Sticker> newbieSkillButton = std::make_shared<Sticker>(Skill::Newbie, _choice),
                                   advancedSkillButton = std::make_shared<Sticker>(Skill::Advanced, _choice),
                                   masterSkillButton = std::make_shared<Sticker>(Skill::Master, _choice);
    const ReactiveCommand<> claimSkill{_choice.Select([](Skill skill) { return skill != Skill::None; })};
    Skill selectedSkill = Skill::None;

private:
    const Disposable _claims = claimSkill.Subscribe([this] {
        selectedSkill = _choice.value();
        Close();
    });
};
DESCRIBED(SkillSurveyDialogViewModel)
DESCRIBE(SkillSurveyDialogViewModel, BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(
                                         newbieSkillButton, advancedSkillButton, masterSkillButton, claimSkill))

static const MetaScopeEntry skillSurveyRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<SkillSurveyDialogProvider>(); });

Async<> SkillSurveyDialogProvider::RunSkillSurveyDialog() {
    if (!_model->rules.config->enabled || _model->rules.IsSkillSurveyResultExists()) co_return;
    const auto dialog = std::make_shared<SkillSurveyDialogViewModel>();
    co_await _scope->Resolve<Ibo::UI::Root::IRootViewModel>()->ShowDialog(dialog, true, _lifetime.Token());
    _lifetime.Token().ThrowIfCancellationRequested();
    if (dialog->selectedSkill == _model->rules.skill()) co_return;
    _model->SetSkillSurveyResult(dialog->selectedSkill);
    _scope->Resolve<IClientGameAnalytics>()->LogSkillSurveyResult(dialog->selectedSkill);
}

} // namespace Kvd::SkillSurvey::Presentation
