#include "Gallery/Gallery.h"

#include "Bindings/ListView.h"
#include "Files/Folders.h"
#include "Gallery/Reception.h"
#include "Input/Input.h"
#include "Scene/Application.h"
#include "Ui/CanvasGroup.h"
#include "Ui/Dropdown.h"
#include "Ui/InputField.h"
#include "Ui/ScrollRect.h"
#include "Ui/Ui.h"

#include <gtest/gtest.h>

namespace {

// The screen that the game opens with, worked by a finger.
class GalleryTest : public testing::Test {
protected:
    GalleryTest() {
        Folders::SetCurrent({"", "", "", Folders::FindContent()});
        SetUnhandledErrorHandler([](const std::exception_ptr& error) { ADD_FAILURE() << ErrorText(error).CString(); });
        input.screen = {1280, 720, 160, {0, 0, 1280, 720}};
        Font::standard = &application.GetAssets().Get<Font>("Fonts/RobotoCondensed");
        application.LoadScene("Scenes/Gallery");
        RunFrames(2);
    }
    ~GalleryTest() override { SetUnhandledErrorHandler({}); }

    void RunFrames(int count) {
        for (int i = 0; i < count; i++) application.RunFrame(0.05);
    }
    template<class T> T& Find(std::string_view path) const {
        SceneObject* object = application.ActiveScene().Roots()[0]->FindChild(path);
        if (!object) throw KeyNotFoundException(String("There is no ") + path);
        return *object->GetComponent<T>();
    }
    // The pixel at a fraction of its rectangle.
    Vector2 At(std::string_view path, float x = 0.5f, float y = 0.5f) const {
        const auto corners = Find<RectTransform>(path).WorldCorners();
        const Vector3 point = corners[0] + (corners[2] - corners[0]) * Vector3{x, y};
        return {point.x, point.y};
    }
    void Drag(Vector2 from, Vector2 to) {
        input.TouchDown(1, from);
        RunFrames(1);
        for (const Vector2 point : {(from + to) / 2, to}) {
            input.TouchMove(1, point);
            RunFrames(1);
        }
        input.TouchUp(1);
        RunFrames(1);
    }
    void Click(std::string_view path) { Drag(At(path), At(path)); }

    Input input;
    Application application;
    Disposable listening =
        application.Frames(Phase::Input).Subscribe([this] { input.Update(application.GetTime().unscaledDelta); });
    Ui ui;
};

} // namespace

TEST_F(GalleryTest, TheDialogComesAndGoes) {
    const auto& dialog = Find<CanvasGroup>("Dialog");
    EXPECT_EQ(dialog.alpha(), 0);
    Click("Controls/Open");
    RunFrames(10);
    EXPECT_EQ(dialog.alpha(), 1);
    Click("Controls/Open");
    RunFrames(10);
    EXPECT_EQ(dialog.alpha(), 1) << "the veil lies over the other controls";
    Click("Dialog/Card/Buttons/No");
    RunFrames(10);
    EXPECT_EQ(dialog.alpha(), 0);
}

TEST_F(GalleryTest, ControlsShowWhatTheyAreSetTo) {
    Drag(At("Controls/VolumeSlider/Way/Handle"), At("Controls/VolumeSlider/Way", 0.25f));
    EXPECT_EQ(Find<Label>("Controls/Volume").text(), "25%");

    Click("Controls/Lamp");
    RunFrames(20);
    EXPECT_EQ(Find<Graphic>("Lamplight").Tint().a, 0);

    Click("Controls/Floor");
    Drag(At("Controls/Floor") - Vector2{0, 55}, At("Controls/Floor") - Vector2{0, 55});
    EXPECT_EQ(Find<Label>("Controls/Floor/Text").text(), "Lobby");

    Click("Controls/Guest");
    input.Type("Ada");
    RunFrames(1);
    EXPECT_EQ(Find<InputField>("Controls/Guest").text(), "Ada");

    Drag(At("Pieces/Kit", 0.5f, 0.3f), At("Pieces/Kit", 0.5f, 0.9f));
    RunFrames(40);
    EXPECT_LT(Find<ScrollRect>("Pieces/Kit").normalizedPosition().y, 0.1f);
}

TEST_F(GalleryTest, AGuestTakesARoom) {
    Click("Head/Second");
    const auto text = [this](std::string_view path) { return Find<Label>(String("Reception/") + path).text(); };
    EXPECT_EQ(text("Form/Greeting"), "Who is there?");
    EXPECT_FALSE(Find<Selectable>("Reception/Form/CheckIn").interactable());

    Click("Reception/Form/Guest");
    input.Type("Ada");
    RunFrames(1);
    Click("Reception/Form/Floor");
    Drag(At("Reception/Form/Floor") - Vector2{0, 101}, At("Reception/Form/Floor") - Vector2{0, 101});
    Drag(At("Reception/Form/NightsSlider/Way/Handle"), At("Reception/Form/NightsSlider/Way", 1));
    const auto& rooms = Find<Kvd::Mvvm::ListView>("Reception/Rooms/List");
    const Vector2 corner = At("Reception/Rooms/List", 0, 1);
    Drag(corner + Vector2{40, -40}, corner + Vector2{40, -40});
    RunFrames(2);
    EXPECT_EQ(rooms.selectedIndex(), 0);
    EXPECT_EQ(text("Form/Greeting"), "Good evening, Ada.");
    EXPECT_EQ(text("Form/Bill"), "Room 201 for 42 keys");

    Click("Reception/Form/CheckIn");
    RunFrames(2);
    EXPECT_EQ(text("Form/Greeting"), "Who is there?");
    EXPECT_EQ(text("Book/Count"), "10,001 guests");
    const auto& book = Find<Kvd::Mvvm::ListView>("Reception/Book/List");
    EXPECT_EQ(book.GetView(0)->FindChild("Stay")->GetComponent<Label>()->text(), "Room 201, 14 nights");

    Drag(At("Reception/Book/List/Scrollbar/Way/Handle"), At("Reception/Book/List/Scrollbar", 0.5f, 0));
    RunFrames(2);
    EXPECT_EQ(book.GetView(0), nullptr);
    EXPECT_EQ(book.GetView(10'000)->FindChild("Entry")->GetComponent<Label>()->text(), "1");
    EXPECT_LT(book.content->Object().Children().size(), 25u);

    Click("Head/First");
    EXPECT_FALSE(Find<RectTransform>("Reception").IsActive());
    EXPECT_TRUE(Find<RectTransform>("Controls").IsActive());
}

TEST(ReceptionTest, ATakenRoomIsStillTakenWhenItsFloorIsShownAgain) {
    Roomfall::ReceptionViewModel reception;
    reception.floor.value(1);
    reception.name.value("Ada");
    reception.rooms.selectionIndex().value(0);
    reception.checkIn.Execute();
    reception.floor.value(0);
    reception.floor.value(1);
    EXPECT_TRUE(reception.rooms[0]->isTaken.value());
}
