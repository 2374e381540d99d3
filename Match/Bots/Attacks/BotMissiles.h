#pragma once
#include "Bots/Mind/MindContext.h"
#include "Combat/Projectiles/LaunchData.h"

// How bots aim and launch the projectiles of their current attack. All of these need a target.
namespace Gameplay::AI {

// Returns the arc that the attack's projectile takes between two points.
BallisticLaunchData CalculatePath(const BotAttacks& attacks, const BotAttackRef& attack, Vector3 from, Vector3 to);
// Returns whether the level or another bot is between the point and the target's aim point.
bool IsLineOfFireBlocked(const MindContext& mc, Vector3 from, Vector3 to, float radius);

// Returns the path to the target: predictive attacks lead a moving one, and the attack's random spread is added.
std::shared_ptr<ILaunchData> CalcBallisticLaunchData(
    const MindContext& mc, const BallisticLaunchData& planned, Vector3 start);
std::shared_ptr<ILaunchData> CalcStraightLaunchData(const MindContext& mc, Vector3 start);

// Launches the projectile. The landing place of an arc is shown, if the attack has a telegraph.
void LaunchMissile(const MindContext& mc, std::shared_ptr<ILaunchData> launchData);

} // namespace Gameplay::AI
