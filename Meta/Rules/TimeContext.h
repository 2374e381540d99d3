#pragma once
#include "Types/DateTime.h"

namespace Kvd::Meta::Rules {

// The time that rules go by: that of the server, in UTC.
class ITimeContext {
public:
    virtual ~ITimeContext() = default;

    virtual DateTime utcTime() const = 0;
    // The clock is read anew when the time is asked for next.
    virtual void ResetValidTime() = 0;
};

// Another clock that can be exchanged.
class TimeContextWrapper final : public ITimeContext {
public:
    explicit TimeContextWrapper(std::shared_ptr<ITimeContext> context) : _context(std::move(context)) {}

    DateTime utcTime() const override { return _context->utcTime(); }
    void ResetValidTime() override { _context->ResetValidTime(); }

    void SetWrappedContext(std::shared_ptr<ITimeContext> context) { _context = std::move(context); }

private:
    std::shared_ptr<ITimeContext> _context;
};

} // namespace Kvd::Meta::Rules

using Kvd::Meta::Rules::ITimeContext;
