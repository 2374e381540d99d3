#include "Navigation/Sonar.h"

namespace Engine {

namespace {

constexpr float HalfTurn = std::numbers::pi_v<float>, FullTurn = 2 * HalfTurn;

float Cross2(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

Vector2 Turned(Vector2 vector, float cosine, float sine) {
    return {vector.x * cosine - vector.y * sine, vector.x * sine + vector.y * cosine};
}

} // namespace

Sonar::Sonar(Vector2 position, Vector2 desiredDirection, float radius, float range, float speed)
    : _position(position), _forward(Normalize(desiredDirection)), _radius(radius), _range(range), _speed(speed) {}

float Sonar::AngleOf(Vector2 direction) const {
    return std::atan2(Cross2(_forward, direction), Dot(_forward, direction));
}

void Sonar::AddCircle(Vector2 center, Vector2 velocity, float radius) {
    const Vector2 offset = center - _position;
    const float distance = Length(offset), contact = _radius + radius, gap = distance - contact;
    if (gap > 2 * _range || distance < 1e-5f) return;
    if (gap <= 0) return AddSector(offset, HalfTurn);

    // The other's velocity in units of the own speed. Below 1, each edge of the cone of relative velocities that lead
    // to a contact belongs to exactly one own direction.
    Vector2 drift = _speed > 1e-3f ? velocity / _speed : Vector2();
    if (const float length = Length(drift); length > 0.95f) drift *= 0.95f / length;
    const Vector2 towards = offset / distance;
    if (gap > _range * (1 - Dot(drift, towards))) return;

    const float sine = contact / distance, cosine = std::sqrt(1 - sine * sine);
    const auto ownAngle = [&](Vector2 edge) {
        const float along = Dot(drift, edge);
        return AngleOf(drift + edge * (std::sqrt(along * along + 1 - Dot(drift, drift)) - along));
    };
    const float low = ownAngle(Turned(towards, cosine, -sine)), high = ownAngle(Turned(towards, cosine, sine));
    BlockFrom(low, high >= low ? high - low : high - low + FullTurn);
}

void Sonar::AddSector(Vector2 direction, float width) { BlockFrom(AngleOf(direction) - width / 2, width); }

void Sonar::AddWall(Vector2 from, Vector2 to) {
    // Only the part within range counts.
    const Vector2 start = from - _position, along = Normalize(to - from);
    const float nearest = -Dot(start, along), side = Cross2(start, along);
    if (std::abs(side) >= _range) return;
    const float half = std::sqrt(_range * _range - side * side);
    const float first = std::max(nearest - half, 0.0f), last = std::min(nearest + half, Distance(from, to));
    if (first >= last) return;
    Vector2 a = start + along * first, b = start + along * last;
    if (Cross2(a, b) < 0) std::swap(a, b);
    BlockFrom(AngleOf(a), std::atan2(Cross2(a, b), Dot(a, b)));
}

void Sonar::BlockFrom(float low, float width) {
    if (!(width > 0)) return;
    if (low < -HalfTurn) low += FullTurn;
    Block({low, std::min(low + width, HalfTurn)});
    if (low + width > HalfTurn) Block({-HalfTurn, std::min(low + width - FullTurn, HalfTurn)});
}

void Sonar::Block(Interval added) {
    for (int32_t i = _count - 1; i >= 0; i--) {
        if (_blocked[i].low > added.high || _blocked[i].high < added.low) continue;
        added = {std::min(added.low, _blocked[i].low), std::max(added.high, _blocked[i].high)};
        _blocked[i] = _blocked[--_count];
    }
    if (_count < std::ssize(_blocked)) _blocked[_count++] = added;
}

std::optional<Vector2> Sonar::FindDirection() const {
    for (const auto [low, high] : std::span(_blocked.data(), _count)) {
        if (low >= 0 || high <= 0) continue;
        if (low <= -HalfTurn && high >= HalfTurn) return std::nullopt;
        const float angle = high <= -low ? high : low;
        return Turned(_forward, std::cos(angle), std::sin(angle));
    }
    return _forward;
}

} // namespace Engine
