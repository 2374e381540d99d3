house(USES Engine/Scene LIBRARIES BulletDynamics BulletCollision LinearMath)
target_include_directories(Engine.Physics SYSTEM PRIVATE /usr/include/bullet)
