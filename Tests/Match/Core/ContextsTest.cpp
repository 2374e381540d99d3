#include "Core/Contexts.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Views.h"
#include "Scene/Application.h"

#include <gtest/gtest.h>

// The place of a component in its context is its number, which other data may use: the order is that of the classes'
// full names without regard to case, those below Kvd last.
TEST(Contexts, ListTheirComponentsInOrder) {
    const std::pair<std::string_view, size_t> counts[] = {{"Effects", 3}, {"Events", 130}, {"Game", 284}, {"HUD", 51},
        {"Modifiers", 143}, {"Sfx", 9}, {"Singleton", 42}, {"Vfx", 13}, {"View", 21}};
    Contexts contexts;
    size_t i = 0;
    for (const EntityContextBase* context : contexts.AllContexts()) {
        const ContextInfo& info = context->Info();
        SCOPED_TRACE(info.name.View());
        EXPECT_EQ(info.name, counts[i].first);
        EXPECT_EQ(info.kinds.size(), counts[i++].second);
        std::vector<std::string> names;
        for (const ContextInfo::Kind& kind : info.kinds) {
            std::string name(kind.FullName());
            for (char& letter : name) letter = std::tolower(letter);
            names.push_back((name.starts_with("kvd.") ? "2" : "1") + name);
        }
        const auto misplaced = std::ranges::is_sorted_until(names);
        EXPECT_TRUE(misplaced == names.end()) << misplaced->substr(1) << " needs an earlier place";
    }
}

TEST(Contexts, FindEntitiesByTheirIds) {
    Contexts contexts;
    const EntityId id = contexts.game.entityIdFactory->Create();
    const GameEntity bot = contexts.game.CreateEntity();
    bot.Add<EntityIdComponent>(id);
    EXPECT_EQ(contexts.game.Find<EntityIdComponent>(id), bot);
    EXPECT_FALSE(contexts.events.Find<EntityIdComponent>(id));
    EXPECT_NE(contexts.events.entityIdFactory->Create(), id);
    contexts.Reset();
    EXPECT_FALSE(contexts.game.Find<EntityIdComponent>(id));
}

TEST(Contexts, FindViewsOfObjectsThatAreGone) {
    namespace View = Kvd::Game::View;
    Application application;
    Contexts contexts;
    Handle<SceneObject> objects[] = {&application.ActiveScene().Add("a"), &application.ActiveScene().Add("b")};
    for (const auto& object : objects) {
        const ViewEntity owner = contexts.view.CreateEntity();
        owner.Add<View::GameObjectOwnerComponent>(object);
        owner.Add<View::GameObjectComponent>(object);
    }
    const ViewEntity owner = contexts.view.Find<View::GameObjectOwnerComponent>(objects[0]);
    for (const auto& object : objects) object->DestroyNow();
    EXPECT_EQ(contexts.view.Find<View::GameObjectOwnerComponent>(objects[0]), owner);
    EXPECT_EQ(contexts.view.Find<View::GameObjectComponent>(objects[0]), std::vector{owner});
    owner.Destroy();
    EXPECT_FALSE(contexts.view.Find<View::GameObjectOwnerComponent>(objects[0]));
    EXPECT_TRUE(contexts.view.Find<View::GameObjectOwnerComponent>(objects[1]));
}
