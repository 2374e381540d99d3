#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"
#include "Types/Describe.h"

#include <gtest/gtest.h>

namespace {

struct ITarget {
    virtual ~ITarget() = default;
};
DESCRIBED(ITarget)

// Made of the text that its path is, unless that is broken.
struct Sign : EngineObject {
    Sign() = default;
    explicit Sign(const String& path) : text(path) {
        if (path == "Broken") throw InvalidDataException("Broken can't be read.");
    }

    String text = "?";
};
DESCRIBED(Sign)
DESCRIBE(Sign)
const AssetKind signs{Tag<Sign>()};

struct Wall : Component {
    Handle<Sign> sign;
};
DESCRIBED(Wall)
DESCRIBE(Wall, BASE(Component) FIELDS(sign))

struct Door : Component, ITarget {
    int32_t strength = 1;
    Handle<ITarget> other;
    Handle<SceneObject> key;
};
DESCRIBED(Door)

DESCRIBE(ITarget)
DESCRIBE(Door, BASE(Component) INTERFACES(ITarget) FIELDS(strength, other, key))

class TemplatesTest : public testing::Test {
protected:
    Tests::TempFolder folder;
    Templates templates;

    TemplatesTest() { Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), folder.Path()}); }

    void Write(const char* name, std::string_view text) { Files::Write(folder / name, text); }
    String ErrorOf(const char* path) {
        try {
            templates.Get(path);
        } catch (const FormatException& error) {
            return error.Message();
        }
        return "no error";
    }
};

} // namespace

TEST_F(TemplatesTest, ReadsObjectsWithReferencesAndOtherTemplates) {
    Write("Key.json", R"({ "name": "Key", "layer": 3 })");
    Write("Gate.json", R"({ "name": "Gate", "rotation": [0, 90, 0],
        "components": [ { "@type": "Door", "strength": 5, "other": "Wing/Handle" } ],
        "children": [ { "name": "Wing", "children": [ { "name": "Handle", "components": [ { "@type": "Door", "other": "" } ] } ] } ] })");
    Write("Castle.json", R"({ "template": "Gate", "name": "Castle", "active": false,
        "components": [ { "@type": "Door", "key": "/Key" } ],
        "Wing": { "position": [1, 2, 3] }, "Handle": { "active": false },
        "children": [ { "template": "Gate", "scale": [2, 2, 2] },
            { "template": "Key", "name": "Wing" } ] })");

    const SceneObject& castle = templates.Get("Castle");
    EXPECT_EQ(&templates.Get("Castle"), &castle);
    EXPECT_EQ(castle.name, "Castle");
    EXPECT_FALSE(castle.activeSelf());
    ASSERT_EQ(castle.Components().size(), 1u) << "the door that was there is changed";
    const Door& door = *castle.GetComponent<Door>();
    EXPECT_EQ(door.strength, 5);
    EXPECT_EQ(door.key->layer(), 3);
    ASSERT_EQ(castle.Children().size(), 3u);
    EXPECT_EQ(castle.Children()[2]->layer(), 3) << "a template of its own makes a further child";
    EXPECT_EQ(castle.FindChild("Wing")->transform.localPosition(), (Vector3{1, 2, 3}));
    EXPECT_FALSE(castle.FindChild("Wing/Handle")->activeSelf());
    EXPECT_EQ(door.other.Get(), castle.FindChild("Wing/Handle")->GetComponent<Door>());
    EXPECT_EQ(castle.FindChild("Gate/Wing/Handle")->GetComponent<Door>()->other.Get(),
        castle.FindChild("Gate")->GetComponent<Door>());
}

TEST_F(TemplatesTest, RefusesWhatIsFaulty) {
    Write("Self.json", R"({ "children": [ { "template": "Other" } ] })");
    Write("Other.json", R"({ "template": "Self" })");
    Write("Lost.json", R"({ "components": [ { "@type": "Door", "other": "Nowhere" } ] })");
    Write("Plain.json",
        R"({ "children": [ { "name": "Stone" } ], "components": [ { "@type": "Door", "other": "Stone" } ] })");
    Write("Odd.json", R"({ "components": [ { "@type": "Vector3" } ] })");
    Write("Shape.json", R"({ "children": { "name": "Stone" } })");
    Write("Number.json", R"({ "children": [5] })");
    Write("Wall.json", R"({ "children": [ { "name": "Stone" } ] })");
    Write("Misspelt.json", R"({ "template": "Wall", "Stome": { "active": false } })");
    Write("Twice.json", R"({ "template": "Wall", "children": [ { "name": "Stone" } ] })");
    EXPECT_EQ(ErrorOf("Misspelt"), "Misspelt.json:1:32: The template has no object \"Stome\".");
    EXPECT_TRUE(ErrorOf("Twice").Contains("has this child already"));
    EXPECT_EQ(ErrorOf("Shape"), "Shape.json:1:15: This is no list.");
    EXPECT_EQ(ErrorOf("Number"), "Number.json:1:16: This is no object.");
    EXPECT_THROW(templates.ReadScene("Shape"), FormatException) << "a scene is a list";
    EXPECT_EQ(ErrorOf("Self"), "The template Self contains itself.");
    EXPECT_EQ(ErrorOf("Lost"), "Lost.json:1:47: There is no object \"Nowhere\".");
    EXPECT_EQ(ErrorOf("Plain"), "Plain.json:1:84: \"Stone\" has no ITarget.");
    EXPECT_EQ(ErrorOf("Odd"), "Odd.json:1:19: \"@type\" must name a component.");
    EXPECT_THROW(templates.Get("../secret"), InvalidDataException);
    EXPECT_THROW(templates.Get("Missing"), IOException);
    EXPECT_THROW(templates.Get("Missing"), IOException) << "a failure leaves nothing behind";
}

TEST_F(TemplatesTest, LoadsScenesOneByOneOrOnTopOfEachOther) {
    Write("Menu.json", R"([ { "name": "Title" }, { "name": "Music" } ])");
    Write("Game.json", R"([ { "name": "Hero" } ])");
    Write("Broken.json", R"([ { "name": 1 } ])");
    Application application;
    Scene& menu = application.LoadScene("Menu");
    const Handle<SceneObject> title = menu.Roots()[0].get(), music = menu.Roots()[1].get();
    music->MoveTo(application.LastingScene());
    EXPECT_THROW(application.LoadScene("Broken"), FormatException);
    application.LoadScene("Game", SceneMode::Additive);
    EXPECT_TRUE(title && application.Scenes().size() == 3);
    EXPECT_EQ(application.LoadScene("Game").Roots()[0]->name, "Hero");
    EXPECT_EQ(application.Scenes().size(), 2u);
    EXPECT_FALSE(title);
    EXPECT_TRUE(music->IsActive());
}

TEST_F(TemplatesTest, SharesAssetsAndPutsAStandInForABrokenOne) {
    Application application;
    int errors = 0;
    const auto before = SetUnhandledErrorHandler([&](const std::exception_ptr&) { errors++; });
    Write("Walls.json", R"({ "components": [ { "@type": "Wall", "sign": "Exit" } ], "children": [
        { "components": [ { "@type": "Wall", "sign": "Exit" } ] },
        { "components": [ { "@type": "Wall", "sign": "Broken" } ] },
        { "components": [ { "@type": "Wall", "sign": "Broken" } ] } ] })");
    const std::vector<Wall*> walls = templates.Get("Walls").GetComponentsInChildren<Wall>(true);
    SetUnhandledErrorHandler(before);
    EXPECT_EQ(walls[0]->sign->text, "Exit");
    EXPECT_EQ(walls[0]->sign, walls[1]->sign);
    EXPECT_EQ(walls[3]->sign->text, "?");
    EXPECT_EQ(errors, 1);
}
