// The measures of an aim, by its type: the record that AimVo::parametersJson holds.
#pragma once

namespace config {

struct FrontRadiusParams {
  float distance = 0;  // of the centre, ahead of who aims
  float radius = 0;
  template <class V>
  void Fields(V& v) {
    v("distance", distance), v("radius", radius);
  }
};

// Candidates nearer than radiusMin count too: the area's percentage is measured from there.
struct SectorRadiusParams {
  float distance = 0;
  float radiusMin = 0, radiusMax = 0;
  float angle = 0;  // the whole opening, in degrees
  template <class V>
  void Fields(V& v) {
    v("distance", distance), v("radiusMin", radiusMin), v("radiusMax", radiusMax),
        v("angle", angle);
  }
};

}  // namespace config
