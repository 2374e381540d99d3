#pragma once
#include "Records/Forward.h"

namespace Kvd::TopBar::Reference {

struct TopBarConfigurationRef : EntityRef {
    List<Ref<InventoryRef>> currencyRedirectEnabled;
    List<Ref<InventoryRef>> currencyRefsList;
    bool isVisibleBackButton = false;
    bool isVisiblePlayerInfo = false;
    bool isVisibleSettingsButton = false;
    String windowName;
};

} // namespace Kvd::TopBar::Reference

namespace Kvd::Tooltips::Reference {

struct NameWithDescriptionTooltipRef : EntityRef {
    LocalizedStringId lidDescription;
    LocalizedStringId lidTitle;
};

} // namespace Kvd::Tooltips::Reference

namespace Kvd::Features::PendingScreenBlocker::Reference {

struct PendingScreenBlockerRef : EntityRef {
    LocalizedStringId messageLid;
    String prefab;
    LocalizedStringId titleLid;
};

} // namespace Kvd::Features::PendingScreenBlocker::Reference

namespace Kvd::Features::LocalNotifications::Reference {

struct NotificationConfigRef : EntityRef {
    bool absenceEnabled = false;
    bool afkRewardsEnabled = false;
    bool afkRewardsFreeEnabled = false;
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
    int32_t minCurrencyRestoredCount = 0;
    String minCurrencyRestoredMessage;
    Map<Ref<QuestPoolRef>, String> questPoolUpdatedMessages;
    bool questsEnabled = false;
    String reminderMessage;
    List<int32_t> reminderMinutesList;
    Ref<CurrencyRef> restoringCurrency;
    bool towerEnabled = false;
    String towerUpdateMessage;
};

} // namespace Kvd::Features::LocalNotifications::Reference
