#pragma once
#include "LoginFlow/LoginRecords.h"
#include "Tasks/Async.h"

namespace Kvd::LoginFlow::Restrictions {

using ServerProtocol::Restriction;

// What is done about a restriction. The player can't play while it blocks.
struct RestrictionHandler {
    String name;
    bool isBlocking;
    std::function<Async<>(Restriction)> process;
};

// Deals with what a login's answer forbids, one restriction after the other. Unknown names forbid nothing.
class RestrictionsProcessor : public std::enable_shared_from_this<RestrictionsProcessor> {
public:
    explicit RestrictionsProcessor(std::vector<RestrictionHandler> handlers) : _handlers(std::move(handlers)) {}

    Async<> Process(List<Restriction> restrictions);
    bool HasBlockingRestrictions(const List<Restriction>& restrictions) const;

private:
    const RestrictionHandler* Find(const Restriction& restriction) const;

    std::vector<RestrictionHandler> _handlers;
};

// How the player is told. Each task ends when he has closed the window.
struct RestrictionWindows {
    std::function<Async<>(Restriction)> accountRemoval; // he can still change his mind
    std::function<Async<>()> ban;                       // which never closes
    std::function<Async<>()> maintenance;
};

// All that a login can forbid. The last one sends the player to play on this device alone.
std::vector<RestrictionHandler> MakeHandlers(RestrictionWindows windows, std::function<void()> goOffline);

} // namespace Kvd::LoginFlow::Restrictions
