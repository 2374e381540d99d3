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
    if (!_path) return false;
    if (_isPolled) _versions.Forget();
    // A getter may end this binding, and bind it to something else.
    const BindingSource source = _source;
    const BindingPath* path = _path;
    Any value = _value;
    const bool isOther = path->Read(source, value);
    if (_path != path || !(_source == source)) return false;
    if (isOther) _value = std::move(value);
    if (_isOneTime) { // and that was it
        _versions = VersionTracker();
        _versions.Update();
        _isPolled = false;
    }
    return isOther;
}

void BoundValue::Write(const Any& value) {
    const BindingSource source = _source;
    const BindingPath* path = _path;
    path->Write(source, value);
    if (_path != path || !(_source == source)) return;
    _value = value;
    _versions.Forget();
}

DESCRIBE(BindingUpdateMode, VALUES(VersionedUpdate, OneTime, EveryUpdate))

} // namespace Kvd::Mvvm
