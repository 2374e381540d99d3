#include "Types/StackTrace.h"

#include "Types/Exception.h"

#include <gtest/gtest.h>

namespace Tests {

[[gnu::noinline]] static void Throw() { throw InvalidOperationException("No"); }

TEST(StackTraceTest, AnErrorKnowsWhereItWasThrown) {
    try {
        Throw();
        FAIL();
    } catch (const Exception& error) {
        const String names = error.Trace().ToText(false);
        const int32_t inner = names.IndexOf("Tests::Throw() (at StackTraceTest.cpp:9)");
        EXPECT_GE(inner, 0) << names.View();
        EXPECT_GT(names.IndexOf("AnErrorKnowsWhereItWasThrown"), inner) << names.View();
        const String whole = ErrorTextWithTrace(std::current_exception());
        EXPECT_TRUE(whole.StartsWith("Engine::InvalidOperationException: No\n")) << whole.View();
        EXPECT_TRUE(whole.Contains("/StackTraceTest.cpp:")) << whole.View();
    }
}

} // namespace Tests
