#include "Mvvm/BoundValue.h"

namespace Kvd::Mvvm {

BoundValue::BoundValue(BindingSource source, const BindingPath& path, std::optional<BindingUpdateMode> mode)
    : _path(&path), _source(std::move(source)) {
    using enum BindingUpdateMode;
    if (!mode) mode = path.isImmutable() ? OneTime : path.isVolatile() ? EveryUpdate : VersionedUpdate;
    const VersionSource versions = _source.As<const IVersioned>();
    if (mode == VersionedUpdate) _versions = VersionTracker(versions);
    _isPolled = mode == EveryUpdate || (mode == VersionedUpdate && !versions);
}

DESCRIBE(BindingUpdateMode, VALUES(VersionedUpdate, OneTime, EveryUpdate))

} // namespace Kvd::Mvvm
