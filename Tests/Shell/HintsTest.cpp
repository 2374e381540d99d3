#include "Shell/Common/Hints.h"

#include "Scene/Application.h"
#include "Shell/Common/HintView.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Startup/RootScopeEntry.h"
#include "Support/TestTexts.h"
#include "TestGame/Crashes.h"

#include <gtest/gtest.h>

using namespace Kvd::Ibo::UI;

TEST(Hints, StayUntilTheyAreRead) {
    Application application;
    Jub::DI::Container container;
    RootScopeEntry::RegisterAll(container.Scope("root"));
    const auto scope = container.OpenScope("root");
    const auto root = std::make_shared<Root::RootViewModel>(
        Jub::DI::Keyed<int32_t, "DialogCloseTimeout">{1000}, std::make_shared<Kvd::Test::Crashes>());
    scope->SetContext<Root::IRootViewModel>(root).ExternallyOwned();
    scope->SetContext<ILocalization>(
        std::make_shared<Tests::TestTexts>(Map<String, String>{{"LID_LOCKED", "Not yet: win the last room first"}}));

    const auto show = scope->Resolve<ShowLocalizedTextHint>();
    (*show)("LID_LOCKED");
    (*show)("LID_UNKNOWN");
    (*show)("LID_UNKNOWN"); // in place of the same one
    ASSERT_EQ(root->hints().Count(), 2);
    const auto hint = std::dynamic_pointer_cast<Meta::TextHintViewModel>(root->hints()[0]);
    EXPECT_EQ(hint->text, "Not yet: win the last room first");
    EXPECT_EQ(std::dynamic_pointer_cast<Meta::TextHintViewModel>(root->hints()[1])->text, "LID_UNKNOWN");

    SceneObject& object = application.ActiveScene().Add("Hint");
    object.AddComponent<Meta::HintView>();
    const Kvd::Mvvm::BindingContext context;
    const Kvd::Mvvm::BindingHandle view = Kvd::Mvvm::BindView(object, hint, context);
    application.RunFrame(2.5);
    EXPECT_EQ(root->hints().Count(), 2);
    application.RunFrame(0.2);
    EXPECT_EQ(root->hints().Count(), 1);
}
