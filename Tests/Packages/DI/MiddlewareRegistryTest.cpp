#include "DI/MiddlewareRegistry.h"

#include <gtest/gtest.h>

using namespace Kvd::Features::Middleware;

namespace {

struct Appending : IMiddleware<std::string> {
    Appending(char letter, bool goesOn) : letter(letter), goesOn(goesOn) {}
    void Handle(MiddlewareContext<std::string>& context) override {
        context.value += letter;
        if (goesOn) context.Next();
    }

    char letter;
    bool goesOn;
};

} // namespace

TEST(MiddlewareRegistry, RunsInOrderUntilOneDoesNotGoOn) {
    MiddlewareRegistry<std::string> registry;
    EXPECT_EQ(registry.Handle("-"), "-");
    registry.Register(std::make_shared<Appending>('b', true));
    registry.RegisterFirst(std::make_shared<Appending>('a', true));
    EXPECT_EQ(registry.Handle("-"), "-ab");
    registry.Register(std::make_shared<Appending>('c', false));
    registry.Register(std::make_shared<Appending>('d', true));
    EXPECT_EQ(registry.Handle("-"), "-abc");
}
