/*
 * Checks that points of a rectangle are computed from its position, pivot and size.
 */
#include "foundation/rect_transforms.h"

#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/ui/rect_transform.h"
#include "foundation/ui_extensions.h"

namespace foundation {
namespace {

TEST(RectTransforms, PlacesCountFromThePivot) {
  engine::Application application;
  engine::RectTransform& rect = engine::RectOf(engine::NewElement("Button"));
  // The pivot is the middle of the left edge, so x runs from 10 to 110 and y from 0 to 40.
  rect.Pivot({0, 0.5f});
  rect.Size({100, 40});
  rect.Position({10, 20, 0});
  EXPECT_EQ(GetRectCenterPosition(rect), engine::Vector3(60, 20, 0));
  EXPECT_EQ(GetRectPositionAtPivotPoint(rect, {1, 1}), engine::Vector3(110, 40, 0));
}

}  // namespace
}  // namespace foundation
