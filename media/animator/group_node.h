// Several nodes as one.
#pragma once

#include "media/animator/animation_node.h"

namespace media {

class GroupNode final : public KANode {
 public:
  KelmAnimationNodes nodes;

  std::shared_ptr<IKelmAnimation> Create() const override;

  template <class V>
  void Fields(V& v) {
    v("nodes", nodes);
  }
};

}  // namespace media
