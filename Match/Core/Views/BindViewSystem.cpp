/*
 * Looks up a template by its path in a coroutine, turning an Exception into a logged error and an
 * empty handle.
 */
#include "Core/Views/BindViewSystem.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"

namespace Kvd::Game::View {

Async<Handle<SceneObject>> FindTemplate(String path) {
    try {
        if (!path.IsNullOrEmpty()) co_return const_cast<SceneObject*>(&Application::Get().GetTemplates().Get(path));
    } catch (const Exception& error) {
        LOG_AS(AppLogger, Error, error.Message());
    }
    // Reached both for an empty path and after a logged error, so callers can't tell the two
    // apart.
    co_return nullptr;
}

} // namespace Kvd::Game::View
