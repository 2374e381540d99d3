#include "Shell/Common/MetaNavigator.h"

#include "Scene/Application.h"

#include <gtest/gtest.h>

TEST(UIElementId, NamesOneElement) {
    using namespace UIElementIdFactory;
    EXPECT_EQ(EquipmentItem(EquipmentId(7)), EquipmentItem(EquipmentId(7)));
    EXPECT_NE(EquipmentItem(EquipmentId(7)), EquipmentItem(EquipmentId(8)));
    EXPECT_NE(EquipmentItem(EquipmentId(7)), FusionComponentsItem(EquipmentId(7)));
    EXPECT_EQ(ToText(QuestClaimButton(QuestId(17))), "QuestClaimButton_17");
}

TEST(MetaNavigator, AMarkHoldsUntilAllHaveLetGo) {
    Application application;
    MetaNavigator navigator;
    const UIElementId bar = UIElementIdFactory::BottomBar();
    Disposable first = navigator.HideElement(bar), second = navigator.HideElement(bar);
    first.Dispose();
    first.Dispose();
    EXPECT_TRUE(navigator.IsElementHidden(bar));
    EXPECT_FALSE(navigator.IsElementVisible(bar));
    second.Dispose();
    EXPECT_FALSE(navigator.IsElementHidden(bar));

    const Disposable started = navigator.SetGameplayStarted();
    EXPECT_TRUE(navigator.isGameplayStartedAndNotPaused());
    Disposable pause = navigator.SetGameplayPaused();
    {
        const Disposable other = navigator.SetGameplayPaused();
    }
    EXPECT_FALSE(navigator.isGameplayStartedAndNotPaused());
}

TEST(MetaNavigator, TellsOnceAFrameOfAllChanges) {
    Application application;
    auto navigator = std::make_unique<MetaNavigator>();
    int32_t told = 0;
    const Disposable subscription = navigator->changed().Subscribe([&] { told++; });
    EXPECT_EQ(told, 1);
    Disposable mark = navigator->SetOfferPopupShown();
    {
        const Disposable other = navigator->SetSubscriptionPopupShown();
    }
    application.RunFrame(0.1);
    application.RunFrame(0.1);
    EXPECT_EQ(told, 2);
    navigator = nullptr;
    mark.Dispose(); // a mark may outlive it
}
