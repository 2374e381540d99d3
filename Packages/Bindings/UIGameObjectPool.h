#pragma once
#include "Pooling/IGameObjectPool.h"

namespace Kvd::Mvvm::UIGameObjectPool {

// The pool of all views whose context has no pool of its own.
std::shared_ptr<Pooling::IGameObjectPool> GetSharedPool();

} // namespace Kvd::Mvvm::UIGameObjectPool
