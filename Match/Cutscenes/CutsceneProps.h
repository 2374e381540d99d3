#pragma once
#include "Core/SfxContext.h"
#include "Timeline/Director.h"

// Components that the timelines of a room's scene work with.
namespace Kvd::Features::Gameplay::Cutscenes {

// Plays a sound whenever an activation track switches its object on.
struct CutsceneSound final : Component {
    String sfxId;
    SfxContext* sfx = nullptr; // of the match, once that has started

private:
    void OnEnable() override;
};
DESCRIBED(CutsceneSound)

// Points its object at whatever an animation track of the director above it is bound to, from the nearer side of any
// wall. Rooms are generated, so the shots of their cutscenes have no fixed places.
struct SubjectCamera final : Component, ILateUpdate {
    String track;   // by its name
    Vector3 offset; // in the subject's space, in metres
    Vector3 lookAt; // likewise
    // Turn around the subject until no furniture stands within this many metres on the subject's front.
    float freeDistance = 0;
    float farthestTurn = 60; // degrees to either side
    // The subject faces the camera, but only while a frame is drawn. Afterwards it gets back the heading that the match
    // gave it, as its animations react when it turns.
    bool turnsSubject = false;
    // The name of another character's object, who stands beside the subject while a frame is drawn.
    String company;
    Vector3 companyPlace; // in the subject's space
    // Lamps, plants and other characters in between bring the camera nearer, too: they would hide the subject.
    bool keepsSightFree = false;
    // Walls that bring the object nearer to the subject than this many metres hide its children. 0 never hides them.
    float nearest = 0;

private:
    void Awake() override;
    void LateUpdate() override;
    // Returns how much of its path from the subject to its place is free, from 0 to 1.
    float FreeShare(Vector3 subject, Quaternion heading) const;
    Quaternion FindFreeHeading(const Transform& subject) const;
    void Pose(SceneObject& character, Vector3 position, Quaternion rotation);

    struct PosedCharacter {
        Handle<SceneObject> object;
        Vector3 position; // in the match
        Quaternion rotation;
    };

    std::optional<Quaternion> _heading; // chosen in the first frame of a play
    std::vector<PosedCharacter> _posed; // until the frame is drawn
    Disposable _givingBack;
};
DESCRIBED(SubjectCamera)

} // namespace Kvd::Features::Gameplay::Cutscenes
