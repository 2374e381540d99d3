#pragma once
#include "Records/Forward/Events.h"
#include "Records/Forward/Game.h"
#include "Records/Forward/Items.h"

namespace Kvd::TopBar::Reference {

// What stands above a window.
struct TopBarConfigurationRef : EntityRef {
    List<Ref<InventoryRef>> currencyRedirectEnabled; // lead to where the player gets more
    List<Ref<InventoryRef>> currencyRefsList;
    bool isVisibleBackButton = false;
    bool isVisiblePlayerInfo = false;
    bool isVisibleSettingsButton = false;
    String windowName; // for people; the window is found by the key in the root settings
};

} // namespace Kvd::TopBar::Reference

namespace Kvd::Tooltips::Reference {

struct NameWithDescriptionTooltipRef : EntityRef {
    LocalizedStringId lidDescription;
    LocalizedStringId lidTitle;
};

} // namespace Kvd::Tooltips::Reference

namespace Kvd::Features::PendingScreenBlocker::Reference {

// Covers the screen while the game waits for an answer.
struct PendingScreenBlockerRef : EntityRef {
    LocalizedStringId messageLid;
    String prefab;
    LocalizedStringId titleLid;
};

} // namespace Kvd::Features::PendingScreenBlocker::Reference

namespace Kvd::Features::LocalNotifications::Reference {

// What the device tells the player while the game is in the background.
struct NotificationConfigRef : EntityRef {
    bool absenceEnabled = false;
    bool afkRewardsEnabled = false;
    bool afkRewardsFreeEnabled = false; // a free boost can be had
    String afkRewardsFreeMessage;
    String afkRewardsMessage;
    int32_t afkRewardsMinutes = 0;
    bool currencyEnabled = false;
    Ref<GenericWindowRef> disabledBySystemWindowRef;
    String fullCurrencyRestoredMessage;
    bool gameplayPauseEnabled = false;
    String gameplayPauseMessage;
    int32_t gameplayPauseMinutes = 0;
    bool hordeEventEnabled = false;
    LocalizedStringId hordeEventFullEnergyRestoreMessage;
    LocalizedStringId hordeEventNextEventStartMessage;
    int32_t minCurrencyRestoredCount = 0; // worth a notification of its own
    String minCurrencyRestoredMessage;
    Map<Ref<QuestPoolRef>, String> questPoolUpdatedMessages; // when the pool changes next
    bool questsEnabled = false;
    String reminderMessage;
    List<int32_t> reminderMinutesList; // minutes of absence after which the player is reminded
    Ref<CurrencyRef> restoringCurrency;
    bool towerEnabled = false;
    String towerUpdateMessage;
};

} // namespace Kvd::Features::LocalNotifications::Reference
