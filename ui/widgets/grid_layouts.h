// Puts the active children of an element in a grid of equal cells. Call Arrange() when the children
// or the room for them change; the first time it happens by itself.
#pragma once

#include <optional>

#include "engine/ui/layout.h"

namespace ui {

enum class EGridCorner : uint8_t { UpperLeft = 0, UpperRight = 1, LowerLeft = 2, LowerRight = 3 };
enum class EGridConstraint : uint8_t { Flexible = 0, FixedColumnCount = 1, FixedRowCount = 2 };

// An unfinished last line is aligned for itself: of seven in lines of three, the last one stands
// in the middle.
class MorrikGridLayoutGroup : public engine::Component {
 public:
  engine::Vector2 cellSize{100, 100}, spacing;
  float left = 0, bottom = 0, right = 0, top = 0;  // margins
  engine::Vector2 alignment{0.5f, 0.5f};           // 0 left or bottom, 1 right or top
  EGridCorner startCorner = EGridCorner::UpperLeft;
  engine::LayoutAxis startAxis = engine::LayoutAxis::Horizontal;
  // Flexible: as many as there is room for.
  EGridConstraint constraint = EGridConstraint::Flexible;
  int32_t constraintCount = 1;

  void Arrange();
  // Sizes the cells so that this many fill the element.
  void FillWithCells(int32_t columns, int32_t rows);
  void OnEnabled() override { Arrange(); }

 protected:
  // Before so many children are placed.
  virtual void FitCells(int32_t) {}
};

enum class ERoundType : uint8_t { Default = 0, Floor = 1, Ceil = 2 };

// As many columns as rows, more or less, and cells that fill the element.
class ContentFitterGridGroup final : public MorrikGridLayoutGroup {
 public:
  ERoundType roundType = ERoundType::Default;
  // Whether the columns are counted first, or the rows.
  engine::LayoutAxis aspectAxis = engine::LayoutAxis::Horizontal;
  bool expand = true;  // or the cells stay square
  std::optional<float> maxWidth, maxHeight;
  int32_t minColumn = 0;

 protected:
  void FitCells(int32_t count) override;
};

// Keeps a picture and a text in proportion to its cell.
class AdaptiveGridElement final : public engine::Component {
 public:
  engine::Ref<engine::RectTransform> imageRectTransform, textRectTransform;

  void AdjustRectTransforms();
  void OnEnabled() override { AdjustRectTransforms(); }
};

// Is narrower while it holds little.
class AdaptiveGrid final : public engine::Component {
 public:
  engine::Ref<MorrikGridLayoutGroup> gridLayout;  // that of its object, added when missing
  bool scaleWidth = true;
  bool squaredOrder = false;  // all in one row
  float initialWidth = 0;

  void AdjustGridLayout();
  void OnEnabled() override;

 private:
  float _initialHeight = 0;
};

}  // namespace ui
