// Curves through space, and the turning of views along them.
#pragma once

#include <vector>

#include "engine/math.h"

namespace media {

// ---- vectors ----

bool AlmostZero(engine::Vector3 v);
// How far along the segment the point lies closest to it, 0..1.
float ClosestPointOnSegment(engine::Vector3 p, engine::Vector3 s0, engine::Vector3 s1);
float ClosestPointOnSegment(engine::Vector2 p, engine::Vector2 s0, engine::Vector2 s1);
// The normal has length 1.
engine::Vector3 ProjectOntoPlane(engine::Vector3 vector, engine::Vector3 planeNormal);
engine::Vector3 Abs(engine::Vector3 v);
// In degrees, exact also for small angles; positive is clockwise, seen from above.
float SignedAngle(engine::Vector3 from, engine::Vector3 to, engine::Vector3 up);

// ---- directions and rotations ----

// These keep the horizon level, where plain mixing would tilt it.
engine::Vector3 SlerpWithReferenceUp(engine::Vector3 a, engine::Vector3 b, float t,
                                     engine::Vector3 up);
engine::Quaternion SlerpWithReferenceUp(engine::Quaternion a, engine::Quaternion b, float t,
                                        engine::Vector3 up);
// Pitch and yaw in degrees that turn a view to look along the direction; none for a zero one.
engine::Vector2 GetCameraRotationToTarget(engine::Quaternion orient, engine::Vector3 lookAtDir,
                                          engine::Vector3 worldUp);
engine::Quaternion ApplyCameraRotation(engine::Quaternion orient, engine::Vector2 rot,
                                       engine::Vector3 worldUp);

// ---- cubic Bezier curves; t is clamped to 0..1 ----

engine::Vector3 Bezier3(float t, engine::Vector3 p0, engine::Vector3 p1, engine::Vector3 p2,
                        engine::Vector3 p3);
engine::Vector3 BezierTangent3(float t, engine::Vector3 p0, engine::Vector3 p1, engine::Vector3 p2,
                               engine::Vector3 p3);
float Bezier1(float t, float p0, float p1, float p2, float p3);
float BezierTangent1(float t, float p0, float p1, float p2, float p3);

// The inner control points of the curve that runs through all knots without a sudden bend, one pair
// for the way from each knot to the next.
void ComputeSmoothControlPoints(const std::vector<engine::Vector4>& knots,
                                std::vector<engine::Vector4>& ctrl1,
                                std::vector<engine::Vector4>& ctrl2);
// The last pair leads back to the first knot.
void ComputeSmoothControlPointsLooped(const std::vector<engine::Vector4>& knots,
                                      std::vector<engine::Vector4>& ctrl1,
                                      std::vector<engine::Vector4>& ctrl2);

}  // namespace media
