#include "Rules/MetaServices.h"

#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "Support/ExpectedLog.h"

#include <gtest/gtest.h>

namespace Kvd::Meta {
namespace {

std::string calls;

struct StorePopupService : IExecuteMetaService {
    void Execute() override { calls += "popup "; }
};
struct HeartBeatService : IInitializeMetaService, IExecuteMetaService, ITearDownMetaService {
    void Initialize() override { calls += "begin "; }
    void Execute() override { calls += "beat "; }
    void TearDown() override {
        calls += "end ";
        throw InvalidOperationException("It won't stop.");
    }
};
struct RateMeService : ITearDownMetaService {
    void TearDown() override { calls += "bye "; }
};

const MetaScopeEntry metaServicesTestRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindMetaService<RateMeService>(scope);
    BindMetaService<HeartBeatService>(scope);
    BindMetaService<StorePopupService>(scope);
});

TEST(MetaServicesTest, ServicesOfFeaturesRunInTheirOrder) {
    const Tests::ExpectedLog log{"It won't stop."};
    Application application;
    Jub::DI::Container container;
    MetaScopeEntry::RegisterAll(container.Scope("meta"));
    const auto scope = container.OpenScope("meta");
    MetaServices services(*scope);
    application.RunFrame(0.1);
    EXPECT_EQ(std::exchange(calls, ""), "");
    services.Initialize();
    application.RunFrame(0.1);
    application.RunFrame(0.1);
    EXPECT_EQ(std::exchange(calls, ""), "begin popup beat popup beat ");
    services.Dispose();
    services.Dispose();
    application.RunFrame(0.1);
    EXPECT_EQ(calls, "end bye ") << "a service that fails doesn't keep the others";
}

TEST(MetaServicesTest, AServiceMayEndTheGame) {
    struct Ending : IExecuteMetaService {
        void Execute() override { owner->Dispose(); }
        MetaServices* owner = nullptr;
    };
    Application application;
    const auto ending = std::make_shared<Ending>();
    calls = "";
    MetaServices services({ending, std::make_shared<StorePopupService>()});
    ending->owner = &services;
    services.Initialize();
    application.RunFrame(0.1);
    EXPECT_EQ(calls, "");
}

} // namespace
} // namespace Kvd::Meta
