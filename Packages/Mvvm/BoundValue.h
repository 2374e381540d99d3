#pragma once
#include "Mvvm/BindingPath.h"
#include "Mvvm/Versioned.h"

namespace Kvd::Mvvm {

// When a binding reads its source again.
enum class BindingUpdateMode : uint8_t {
    VersionedUpdate, // when the source's version has changed; always when it has none
    OneTime,
    EveryUpdate
};
DESCRIBED(BindingUpdateMode)

// The value that a path leads to from a source, read again only when it may have changed.
class BoundValue {
public:
    BoundValue() = default;
    // Without a mode the members decide: immutable ones are read once, volatile ones in each frame.
    BoundValue(BindingSource source, const BindingPath& path, std::optional<BindingUpdateMode> mode = std::nullopt);

    // Reads the source if it is due and says whether it has another value now. After an error it reads again at the
    // next change; until then the old value stays.
    bool Update() { return _versions.Update() && Read(); }

    // Writes the source. The next update reads what has become of it.
    void Write(const Any& value);

    // The value as last read; empty before the first update.
    const Any& value() const { return _value; }
    const BindingSource& source() const { return _source; }
    bool isOneTime() const { return _isOneTime; }

private:
    bool Read();

    VersionTracker _versions;
    bool _isPolled = false, _isOneTime = false;
    const BindingPath* _path = nullptr;
    Any _value;
    BindingSource _source;
};

} // namespace Kvd::Mvvm
