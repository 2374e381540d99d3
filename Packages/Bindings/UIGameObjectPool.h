#pragma once
#include "Pooling/IGameObjectPool.h"

namespace Kvd::Mvvm::UIGameObjectPool {

// Of all views whose context has no pool.
std::shared_ptr<Pooling::IGameObjectPool> GetSharedPool();

} // namespace Kvd::Mvvm::UIGameObjectPool
