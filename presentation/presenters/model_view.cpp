/*
 * Hangs a model under its parent, then zeroes its position and rotation there.
 */
#include "presentation/presenters/model_view.h"

#include "engine/transform.h"

namespace presentation {

void AModelView::AttachTo(engine::Transform& parent) {
  Owner().SetParent(&parent.Owner());
  Transform().LocalPosition({});
  Transform().LocalRotation({});
}

}  // namespace presentation
