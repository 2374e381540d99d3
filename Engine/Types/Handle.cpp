#include "Types/Handle.h"

namespace Engine {

EngineObject::EngineObject() {
    static std::atomic<int32_t> lastId = 0;
    _id = ++lastId;
}

// What every ended object shares, so that a new handle to it reads as none, too.
static ObjectLife ended{nullptr, 1};

ObjectLife& EngineObject::Life() const {
    if (!_life) _life = new ObjectLife{const_cast<EngineObject*>(this)};
    return *_life;
}

void EngineObject::ClearHandles() {
    ObjectLife* life = std::exchange(_life, &ended);
    if (!life || life == &ended) return;
    life->object = nullptr;
    if (life->handles == 0) delete life;
}

HandleBase HandleBase::Redirect(const EngineObject& other) const {
    const auto distance = static_cast<char*>(_pointer) - static_cast<char*>(dynamic_cast<void*>(Object()));
    return {&other, static_cast<char*>(dynamic_cast<void*>(const_cast<EngineObject*>(&other))) + distance};
}

} // namespace Engine
