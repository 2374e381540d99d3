#pragma once

namespace Kvd::Analytics {

// What is reported before there is a player, and about his account. This one tells nobody.
class ISharedAnalytics {
public:
    virtual ~ISharedAnalytics() = default;

    // The player wants his account to be removed, or no longer.
    virtual void LogGDPR([[maybe_unused]] bool isRequest) {}
};

} // namespace Kvd::Analytics

using Kvd::Analytics::ISharedAnalytics;
