#include "Mvvm/AsyncCommand.h"
#include "Mvvm/NavigationStack.h"
#include "Mvvm/ScrollTargetIndex.h"
#include "Types/String.h"

#include <gtest/gtest.h>

using namespace Kvd::Mvvm;

namespace {

String heard;

struct Screen : IRoutable, INavigatedToHandler, INavigatedFromHandler {
    explicit Screen(String name) : name(std::move(name)) {}
    void OnNavigatedTo() override { heard = heard + "+" + name + " "; }
    void OnNavigatedFrom() override { heard = heard + "-" + name + " "; }

    String name;
};
struct Host : Screen, INavigationHost {
    using Screen::Screen;
    void OnNavigated(const std::shared_ptr<IRoutable>& routable) override {
        heard = heard + name + ":" + dynamic_cast<Screen&>(*routable).name + " ";
    }
};

} // namespace

TEST(NavigationStack, TellsWhoComesAndGoesAndTheNearestHost) {
    heard = "";
    Host root("root");
    NavigationStack stack(&root);
    EXPECT_THROW(stack.NavigateBack(), InvalidOperationException);
    stack.NavigateTo(std::make_shared<Host>("a"));
    stack.NavigateTo(std::make_shared<Screen>("b"));
    stack.NavigateBack();
    EXPECT_THROW(stack.NavigateBack(), InvalidOperationException);
    stack.NavigateTo(std::make_shared<Screen>("c"));
    stack.NavigateReplace(std::make_shared<Screen>("d"));
    stack.Clear();
    EXPECT_EQ(heard, "+a root:a +b a:b -b +a root:a +c a:c -c +d root:d -d ");
    EXPECT_EQ(stack.current(), nullptr);
}

TEST(AsyncCommand, RunsOnceAtATime) {
    std::vector<Completion<>> jobs;
    AsyncCommand command([&](CancellationToken) -> Async<> { return jobs.emplace_back().Task(); });
    command.Start();
    command.Start();
    ASSERT_EQ(jobs.size(), 1u);
    EXPECT_FALSE(command.CanStart());
    jobs[0].SetResult();
    EXPECT_TRUE(command.CanStart());
}

TEST(ScrollTargetIndex, IsAnotherOneWhenAskedForAgain) {
    const auto first = UpdateValue(nullptr, 3);
    EXPECT_EQ(UpdateValue(first, 3), first);
    EXPECT_NE(UpdateValue(first, 3, true), first);
    EXPECT_EQ(UpdateValue(first, 4)->value, 4);
}
