#pragma once
// The library that physics stands on. Only .cpp files and private headers of this folder include it: it is slow to
// compile. It computes in double precision, so that a creature 10,000 metres away stands as still as one at home.
#include <btBulletDynamicsCommon.h>

#include "engine/base/Geometry.h"

inline btVector3 ToBullet(Vector3 v) {
  return {v.x, v.y, v.z};
}
inline btQuaternion ToBullet(Quaternion q) {
  return {q.x, q.y, q.z, q.w};
}
inline btTransform ToBullet(Vector3 position, Quaternion rotation) {
  return btTransform(ToBullet(rotation.Normalized()), ToBullet(position));
}
inline Vector3 FromBullet(const btVector3& v) {
  return {float(v.x()), float(v.y()), float(v.z())};
}
inline Quaternion FromBullet(const btQuaternion& q) {
  return {float(q.x()), float(q.y()), float(q.z()), float(q.w())};
}
