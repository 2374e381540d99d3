#include "Mvvm/BoundValue.h"

namespace Kvd::Mvvm {

BoundValue::BoundValue(BindingSource source, const BindingPath& path, std::optional<BindingUpdateMode> mode)
    : _path(&path), _source(std::move(source)) {
    using enum BindingUpdateMode;
    if (!mode) mode = path.isImmutable() ? OneTime : path.isVolatile() ? EveryUpdate : VersionedUpdate;
    _isOneTime = mode == OneTime;
    const VersionSource versions = _source.As<const IVersioned>();
    if (versions && mode != EveryUpdate)
        _versions = VersionTracker(versions);
    else
        _isPolled = true;
}

bool BoundValue::Read() {
    const bool isOther = _path && _path->Read(_source, _value);
    if (_isOneTime) { // and that was it
        _versions = VersionTracker();
        _versions.Update();
        _isPolled = false;
    }
    return isOther;
}

DESCRIBE(BindingUpdateMode, VALUES(VersionedUpdate, OneTime, EveryUpdate))

} // namespace Kvd::Mvvm
