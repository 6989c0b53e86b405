// An object that should face the camera. A system turns those that can be seen.
#pragma once

#include <vector>

#include "engine/scene_object.h"

namespace foundation {

class Billboard : public engine::Component {
 public:
  // The visible ones, in no particular order.
  static const std::vector<Billboard*>& Collection();

  void OnBecameVisible() override;
  void OnBecameInvisible() override;
  void OnDestroyed() override { OnBecameInvisible(); }

 private:
  bool _isVisible = false;
};

}  // namespace foundation
