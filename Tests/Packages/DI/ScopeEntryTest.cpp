#include "DI/ScopeEntry.h"

#include <gtest/gtest.h>

namespace {

struct Kettle {};
using Kitchen = Jub::DI::ScopeEntry<struct KitchenTag>;
using Pantry = Jub::DI::ScopeEntry<struct PantryTag>;

const Kitchen plainKettle([](Jub::DI::IScopeConfiguration& scope) { scope.Bind<Kettle>(); });
const Kitchen spareKettle([](Jub::DI::IScopeConfiguration& scope) { scope.Bind<Kettle>("spare"); });
const Pantry firstKettle([](Jub::DI::IScopeConfiguration& scope) { scope.Bind<Kettle>(); });
const Pantry secondKettle([](Jub::DI::IScopeConfiguration& scope) { scope.Bind<Kettle>(); });

TEST(ScopeEntry, RefusesASecondBindingOfOneTypeAndKey) {
    Jub::DI::Container container;
    EXPECT_THROW(Pantry::RegisterAll(container.Scope("pantry")), InvalidOperationException);
    Kitchen::RegisterAll(container.Scope("kitchen"));
    const auto kitchen = container.OpenScope("kitchen");
    EXPECT_NE(kitchen->Resolve<Kettle>(), kitchen->Resolve<Kettle>("spare"));
}

} // namespace
