#include "LoginFlow/RestrictionsProcessor.h"

namespace Kvd::LoginFlow::Restrictions {

Async<> RestrictionsProcessor::Process(List<Restriction> restrictions) {
    for (const Restriction& restriction : restrictions)
        if (const RestrictionHandler* handler = Find(restriction)) co_await handler->process(restriction);
}

bool RestrictionsProcessor::HasBlockingRestrictions(const List<Restriction>& restrictions) const {
    return std::ranges::any_of(restrictions, [&](const Restriction& restriction) {
        const RestrictionHandler* handler = Find(restriction);
        return handler && handler->isBlocking;
    });
}

const RestrictionHandler* RestrictionsProcessor::Find(const Restriction& restriction) const {
    const auto found = std::ranges::find(_handlers, restriction.name.ToLower(), &RestrictionHandler::name);
    return found == _handlers.end() ? nullptr : &*found;
}

std::vector<RestrictionHandler> MakeHandlers(RestrictionWindows windows, std::function<void()> goOffline) {
    return {
        {"gdpr", true, std::move(windows.accountRemoval)},
        {"ban", true, [show = std::move(windows.ban)](const Restriction&) { return show(); }},
        {"player-maintenance", true, [show = std::move(windows.maintenance)](const Restriction&) { return show(); }},
        {"offline-state", true,
            [goOffline = std::move(goOffline)](const Restriction&) {
        goOffline();
        const Completion<> done;
        done.SetResult();
        return done.Task();
    }},
    };
}

} // namespace Kvd::LoginFlow::Restrictions
