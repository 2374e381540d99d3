/*
 * Describes four unrelated kinds of interface records, each in the namespace of its feature: the
 * bar above a window, a tooltip, the screen shown while waiting, and the notifications. All are
 * plain data based directly on EntityRef.
 */
#include "Records/Interface.h"

#include "Types/Describe.h"

namespace Kvd::TopBar::Reference {

// Despite its name, currencyRedirectEnabled is no flag but a list of items, like currencyRefsList.
DESCRIBE(TopBarConfigurationRef, BASE(EntityRef) FIELDS(currencyRedirectEnabled, currencyRefsList, isVisibleBackButton,
                                     isVisiblePlayerInfo, isVisibleSettingsButton, windowName))

} // namespace Kvd::TopBar::Reference

namespace Kvd::Tooltips::Reference {

DESCRIBE(NameWithDescriptionTooltipRef, BASE(EntityRef) FIELDS(lidDescription, lidTitle))

} // namespace Kvd::Tooltips::Reference

namespace Kvd::Features::PendingScreenBlocker::Reference {

DESCRIBE(PendingScreenBlockerRef, BASE(EntityRef) FIELDS(messageLid, prefab, titleLid))

} // namespace Kvd::Features::PendingScreenBlocker::Reference

namespace Kvd::Features::LocalNotifications::Reference {

// The switches are false by default, so a kind of notification stays off until the data turns it
// on. The two horde event messages are ids of localized strings, while the other messages are
// plain strings.
DESCRIBE(NotificationConfigRef,
    BASE(EntityRef) FIELDS(absenceEnabled, afkRewardsEnabled, afkRewardsFreeEnabled, afkRewardsFreeMessage,
        afkRewardsMessage, afkRewardsMinutes, currencyEnabled, disabledBySystemWindowRef, fullCurrencyRestoredMessage,
        gameplayPauseEnabled, gameplayPauseMessage, gameplayPauseMinutes, hordeEventEnabled,
        hordeEventFullEnergyRestoreMessage, hordeEventNextEventStartMessage, minCurrencyRestoredCount,
        minCurrencyRestoredMessage, questPoolUpdatedMessages, questsEnabled, reminderMessage, reminderMinutesList,
        restoringCurrency, towerEnabled, towerUpdateMessage))

} // namespace Kvd::Features::LocalNotifications::Reference
