#pragma once
#include "Navigation/Navigation.h"

// Tuning of the bots. Lengths are in metres, times in seconds and angles in degrees.
namespace Gameplay::AI::AIConsts {

constexpr float EPS_SQR = 0.0001f; // squared distance within which a target counts as not moved

// A bot is stuck when it is slower than the velocity for the duration.
constexpr float MAX_STUCK_DURATION = 1, STUCK_VELOCITY = 0.1f;
constexpr float MAX_STUCK_DURATION_FLY = 0.2f, STUCK_VELOCITY_FLY = 0.01f;

// Paths.
constexpr float RECALC_TIME = 0.3f;
constexpr float CLOSE_DIST_SQR = 16, HEIGHT_DIFF_THRESHOLD = 0.5f; // within these a chase is updated in every frame
constexpr float SAMPLE_DIST = 0.5f, NAVMESH_SAMPLE_DIST = 0.2f;
constexpr float CHASE_SAMPLE_DIST = 2.5f; // the hero fits into corners that are too narrow for a walker
constexpr float ALLOWED_NAVMESH_DISPLACEMENT_SQR = 0.01f, NAVMESH_SAMPLE_RADIUS_COEF = 1.1f;
constexpr float LINK_DISTANCE_THRESHOLD = 0.3f; // between a path's corner and the end of a link
constexpr float ARRIVAL_DIST = 0.1f;            // of a flyer
constexpr float STOP_MOVE_ANGLE_THRESHOLD = 45; // a bot that has further to turn doesn't walk
constexpr Vector3 NAVMESH_HEAVEN_OFFSET = {0, Navigation::RaisedLayerOffset, 0};

// Pauses.
constexpr float WAIT_TIME_SEC = 0.3f; // for a place to attack from
constexpr float DELAY_MAX = 0.3f;     // after losing the target
constexpr float POST_STUN_DELAY = 0.5f;

// A ranged bot tries so many directions of retreat, to this multiple of its attack's least range.
constexpr int32_t MOVEAWAY_COUNT = 8;
constexpr float MOVEAWAY_ANGLE = 45, MOVEAWAY_COEF = 1.5f;

constexpr float SPHERECAST_RADIUS = 0.2f; // of a shooter's checks for a line of sight
constexpr Vector3 OFFSET_UP = {0, 0.25f, 0}, BODY_OFFSET_UP = {0, 1.1f, 0}, HEAD_OFFSET_UP = {0, 1.8f, 0};

constexpr Vector3 FLY_OFFSET_UP = {0, 2, 0}; // flyers head for this point above their target
constexpr Vector3 FLY_SPAWN_OFFSET = {0, 0.1f, 0};
constexpr float FLY_TARGET_CIRCLE_RADIUS = 3;
constexpr float SPAWN_EFFECT_POSITION_OFFSET = 0.01f;

} // namespace Gameplay::AI::AIConsts
