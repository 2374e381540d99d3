#pragma once
#include "App/CampaignTest.h"

#include <deque>
#include <random>

// Plays the whole game at random, from a seed: it presses, drags and types, resizes and leaves the window, changes the
// quality, drops frames, fights, spends all it has, lets days pass and starts the game again. It prefers the controls
// that it has pressed least, to get to the far screens too.
struct RandomPlay : CampaignTest {
    // Does one thing, and returns what.
    String TakeAStep();
    String PressAControl();
    String PassTheRoom(); // in a match only
    // As the windows of errors do it, whatever is open or under way, and now and then while it loads, too.
    String RestartInPlace();
    // Goes back to the lobby as a player would, by keys and buttons. Returns false if that takes too many presses.
    bool ReturnsToTheLobby();
    bool IsInLobby();

    // Returns the windows that are open, and in a match its region and room.
    String Place();

    // Wins so many regions, or all there are, and gives some of everything.
    void MakeRich(int32_t wonRegions);

    size_t Below(size_t limit) { return random() % limit; }

    std::mt19937 random;
    Map<String, int32_t> pressed; // how often each control of each screen was

private:
    Vector2 AnyPoint() { return Vector2(Below(input.screen.width), Below(input.screen.height)); }
    std::vector<const Selectable*> FindControls();

    String ClickAnywhere();
    String Drag();
    String TapAKey();
    String TypeAText();
    String Wait();
    String ResizeTheWindow();
    String LeaveTheWindow();
    String ChangeTheQuality();
    String LetTimePass();
    String StartAgain();
    String Stutter();
    String UseTwoFingers();
    String UseKeysAndMouse();
    // In a match only.
    String Fight();
    String Die();
    // In the lobby and in matches.
    String SpendAll();
    // In the lobby only, and after the tutorial.
    String GetAhead();
    String LackAnItem();
    String LookAtAProduct();
    String StartARun();
    Ref<InventoryRef> AnyItem(); // that can be given
};
