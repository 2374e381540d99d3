#pragma once
#include "Types/DateTime.h"

namespace Kvd::Meta::Rules {

// The clock of the rules: server time, in UTC.
class ITimeContext {
public:
    virtual ~ITimeContext() = default;

    virtual DateTime utcTime() const = 0;
    // Drops the cached time, so that the next query reads the clock.
    virtual void ResetValidTime() = 0;
};

// Forwards to a clock that can be replaced. Not used by the game.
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
