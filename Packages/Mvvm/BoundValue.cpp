#include "Mvvm/BoundValue.h"

#include "Mvvm/StreamVersion.h"

namespace Kvd::Mvvm {

BoundValue::BoundValue(BindingSource source, const BindingPath& path, std::optional<BindingUpdateMode> mode)
    : _path(&path), _source(std::move(source)) {
    using enum BindingUpdateMode;
    if (const Held<Source> stream = mode || !_source ? nullptr : path.FindStream(_source)) {
        _versions = VersionTracker(std::make_shared<StreamVersion>(stream));
        return;
    }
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
