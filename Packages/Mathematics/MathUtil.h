#pragma once
#include "Mathematics/VectorXZ.h"
#include "Types/Quaternion.h"
#include "Types/Ray.h"
#include "Types/Rect.h"

// Angles are in degrees; a heading is 0 forward (along Z) and 90 to the right (along X).
namespace Utils::MathUtil {

constexpr float PercentToCoef = 0.01f, CoefToPercent = 100;

// Where something is, and how it is turned. Not used by the game.
struct PosRot {
    Vector3 pos;
    Quaternion rot;
};

// Returns the equal angle between -180 and 180 degrees.
float WrapDegrees(float angle);
Vector3 WrapDegreesEuler(Vector3 euler);
// Wraps each angle into -180 to 180 degrees; angles already in that range stay as they are, 180 included.
Vector3 ConvertTo_180to180(Vector3 angles);
// The shortest turn from a to b.
inline float RotationDir(float a, float b) { return WrapDegrees(b - a); }

// Returns the angle about "up" in degrees; 0 for what has no direction.
float Heading(VectorXZ direction);
float Heading(const Quaternion& rotation);
VectorXZ HeadingToVectorXZ(float heading);
inline Vector3 HeadingToVector3(float heading) { return HeadingToVectorXZ(heading).ToVector3(); }
// How steeply a direction goes up.
float Pitch(Vector3 direction);
// How far a rolled "up" is turned about the direction that one looks in.
float Roll(Vector3 forward, Vector3 rolledUp);
// How far a rotation turns.
float Angle(const Quaternion& rotation);
// Angle in degrees from one direction to the other; negative when it turns against "up".
float Angle(Vector3 from, Vector3 to, Vector3 up);
// The direction that a device looks in and its "up", from the attitude that it measures.
Quaternion GetRotFromGyroQuat(const Quaternion& gyro, Vector3& forward, Vector3& up);

// Moves on towards the destination, fast at first and slower near it, but by at least the least speed a second.
float SmoothTo(float current, float destination, float smoothSpeed, float dt, float leastSpeed = 0.002f);
Vector3 SmoothTo(Vector3 current, Vector3 destination, float smoothSpeed, float dt, float leastSpeed = 0.002f);
// The shortest way round; the result is not wrapped.
float SmoothToDegrees(float current, float destination, float smoothSpeed, float dt, float leastSpeed = 1);

// Where the number lies from c1 to c2, as a number from s1 to s2.
float ClampScale(float number, float c1, float c2, float s1, float s2);
// Scales a number from the range c1 to c2 to a whole number from s1 to s2, each of which gets an equal share of the
// range.
int32_t ClampScaleInt(float number, float c1, float c2, int32_t s1, int32_t s2);
// How much of a target is reached, from 0 to 1.
float GetProgressPercentage(int32_t progress, int32_t target);
// An index, drawn as often as its weight says.
int32_t RandomChoice(std::span<const float> weights);

Vector3 Clamp(Vector3 value, Vector3 min, Vector3 max);
// The next or last number from min to below max, round and round.
constexpr int32_t IncWrap(int32_t value, int32_t max, int32_t min = 0) { return value + 1 < max ? value + 1 : min; }
constexpr int32_t DecWrap(int32_t value, int32_t max, int32_t min = 0) { return value > min ? value - 1 : max - 1; }

// Do the rectangles overlap? Also true when the second one only touches the upper or right side of the first.
bool Overlap(const Rect& first, const Rect& second);
// Whether a part of the content can be seen in a view that was scrolled.
bool IsInScrollView(Rect part, const Rect& scrollView, const Rect& scrollPosition, Vector2 scroll);

// Distance over the ground, heights aside.
inline float Distance2d(VectorXZ a, VectorXZ b) { return (a - b).magnitude(); }
Vector3 ClosestPointOnLineSegment(Vector3 position, Vector3 start, Vector3 end);
// Returns the point on the ray that is closest to the position, and sets its distance along the ray, in lengths of the
// ray's direction; it may lie behind the origin.
Vector3 ClosestPointOnRay(Vector3 position, const Ray& ray, float& distance);

// Has every number, and not all of them zero.
bool IsValid(const Quaternion& rotation);

// "(1, 2.5, 0)"
String ToString(Vector3 vector);
String ToString(const Quaternion& rotation);
// "(1.0, 0.5)"
String ToString(VectorXZ vector);
// A box, by its centre and the offset from there to its greatest corner, or by its least and greatest corners.
String ToString(Vector3 center, Vector3 extents, bool asMinMax = false);

} // namespace Utils::MathUtil

namespace MathUtil = Utils::MathUtil;
