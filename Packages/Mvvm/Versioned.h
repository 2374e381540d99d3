#pragma once
#include "Types/Describe.h"

namespace Kvd::Mvvm {

// Whatever views show. Its version becomes another number when anything that it shows may have changed; the number has
// no other meaning.
class IVersioned {
public:
    virtual ~IVersioned() = default;

    virtual int32_t version() const = 0;
};
DESCRIBED(IVersioned)

using VersionSource = std::shared_ptr<const IVersioned>;

namespace Versioned {

// A version that never changes.
extern const VersionSource immutable;

VersionSource Create(std::function<int32_t()> version);
// Refers to the owner without keeping it alive, for members of the owner itself: ValueQuery(…, Versioned::By(*this)).
VersionSource By(const IVersioned& owner);

// Changes with each of them.
VersionSource Combine(std::vector<VersionSource> sources);
// Changes with each source of a list that may change itself. With a gate, the sources are looked at only once the
// gate's version has changed.
VersionSource Combine(std::function<const List<VersionSource>&()> sources, VersionSource gate = nullptr);

} // namespace Versioned

// Remembers the version that was seen last.
class VersionTracker {
public:
    // Tracks the target. Without one, only the first Update reports a change.
    explicit VersionTracker(VersionSource target = nullptr) : _target(std::move(target)) {}

    int32_t version() const { return _target ? _target->version() : 0; }

    // Has the version changed since the last call? True the first time.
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

    // Members that are compared again and again stand close together.
    int64_t _seen = None;
    VersionSource _target;
};

} // namespace Kvd::Mvvm
