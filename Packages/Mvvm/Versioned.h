#pragma once
#include "Types/Describe.h"

namespace Kvd::Mvvm {

// Whatever views show. Its version becomes another number when anything that it shows may have changed; nothing else
// can be told from it.
class IVersioned {
public:
    virtual ~IVersioned() = default;

    virtual int32_t version() const = 0;
};
DESCRIBED(IVersioned)

using VersionSource = std::shared_ptr<const IVersioned>;

namespace Versioned {

// Never changes.
extern const VersionSource immutable;

VersionSource Create(std::function<int32_t()> version);
// For what an object owns itself and therefore must not keep it: a ValueQuery(…, Versioned::By(*this)).
VersionSource By(const IVersioned& owner);

// Changes with each of them.
VersionSource Combine(std::vector<VersionSource> sources);
// The same for a list that changes, too. With a gate they are looked at only once its version has changed.
VersionSource Combine(std::function<const List<VersionSource>&()> sources, VersionSource gate = nullptr);

} // namespace Versioned

// Remembers the version that was seen last.
class VersionTracker {
public:
    // Without a target nothing changes after the first time.
    explicit VersionTracker(VersionSource target = nullptr) : _target(std::move(target)) {}

    int32_t version() const { return _target ? _target->version() : 0; }

    // Is it another version than last time, or the first time?
    bool Update() {
        return Update([] {});
    }
    // Does this, too, if it is. When that fails, the version still counts as unseen.
    template<std::invocable F> bool Update(F refresh) {
        const int32_t current = version();
        if (current == _seen) return false;
        refresh();
        _seen = current;
        return true;
    }
    // The next update counts as the first one.
    void Forget() { _seen = None; }

private:
    static constexpr int64_t None = std::numeric_limits<int64_t>::max(); // is no version

    // What is compared again and again stands close together.
    int64_t _seen = None;
    VersionSource _target;
};

} // namespace Kvd::Mvvm
