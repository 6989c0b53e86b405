/*
 * Works out where equal cells go and writes size and position into the children's rectangles.
 * Arrange() collects the children that take part, lets FitCells() choose cell size and constraint,
 * then places them one by one. ContentFitterGridGroup hooks in at FitCells(), while AdaptiveGrid
 * sets the grid's fields from outside, calls FillWithCells() and then Arrange(). Picture and text
 * inside a cell are adjusted last, as they take their measure from the finished cell.
 */
#include "ui/widgets/grid_layouts.h"

#include <cmath>
#include <limits>

namespace ui {
namespace {

using engine::LayoutAxis;
using engine::RectTransform;
using engine::Vector2;

// Division that rounds up: 7 in lines of 3 give 6 / 3 + 1 = 3. The count must be at least 1, which
// the callers see to.
int32_t LinesFor(int32_t count, int32_t perLine) {
  return (count - 1) / perLine + 1;
}

// A row of n cells has only n - 1 gaps, so one more gap is added to the room: 320 with cells of
// 100 and gaps of 10 gives 330 / 110 = 3. The small extra keeps a rounding error from losing a
// cell that fits exactly. A step that isn't positive sets no limit.
int32_t Fitting(float room, float cell, float spacing) {
  if (cell + spacing <= 0) return std::numeric_limits<int32_t>::max();
  return std::max(1, static_cast<int32_t>((room + spacing + 0.001f) / (cell + spacing)));
}

}  // namespace

void MorrikGridLayoutGroup::Arrange() {
  std::vector<RectTransform*> children;
  for (size_t i = 0; i < Owner().ChildCount(); ++i) {
    auto* child = dynamic_cast<RectTransform*>(&Owner().Child(i).Transform());
    if (!child || child->IgnoresLayout() || child->IsDestroyPending()) continue;
    if (child->Owner().ActiveSelf()) children.push_back(child);
  }
  if (children.empty()) return;
  const auto count = static_cast<int32_t>(children.size());
  // Has to come before the fields are read below, as an override may change cell size and
  // constraint.
  FitCells(count);

  const Vector2 room = RectOf(*this).Size() - Vector2{left + right, bottom + top};
  const bool inRows = startAxis == LayoutAxis::Horizontal;
  int32_t columns = Fitting(room.x, cellSize.x, spacing.x);
  int32_t rows = Fitting(room.y, cellSize.y, spacing.y);
  if (constraint == EGridConstraint::FixedColumnCount) {
    columns = std::max(constraintCount, 1);
    rows = LinesFor(count, columns);
  } else if (constraint == EGridConstraint::FixedRowCount) {
    rows = std::max(constraintCount, 1);
    columns = LinesFor(count, rows);
  }
  // Children run along a line first, then on to the next. Both counts are cut to what is really
  // used, so that 3 children where 5 fit are aligned as a block of 3.
  const int32_t perLine = inRows ? columns : rows;
  const int32_t lines = LinesFor(count, perLine);
  columns = std::min(columns, inRows ? count : lines);
  rows = std::min(rows, inRows ? lines : count);

  // From the upper left corner, downwards.
  const Vector2 step = cellSize + spacing;
  const auto corner = [&](int32_t column, int32_t row) {
    return Vector2{static_cast<float>(column) * step.x, static_cast<float>(row) * step.y};
  };
  const auto startOf = [&](int32_t blockColumns, int32_t blockRows) {
    // The step counts a gap after the last cell too; adding the spacing takes it back.
    const Vector2 free = room - corner(blockColumns, blockRows) + spacing;
    return Vector2{left + free.x * alignment.x, top + free.y * (1 - alignment.y)};
  };
  // From 1 to a full line: 7 in lines of 3 leave 1, 6 leave 3. With cells of 100 in a room of 300,
  // centred and without gaps, full lines start at 0 and the single last cell at 100.
  const int32_t lastCount = (count - 1) % perLine + 1;
  const Vector2 start = startOf(columns, rows);
  const Vector2 lastStart = inRows ? startOf(lastCount, rows) : startOf(columns, lastCount);

  using enum EGridCorner;
  const bool fromRight = startCorner == UpperRight || startCorner == LowerRight;
  const bool fromBelow = startCorner == LowerLeft || startCorner == LowerRight;
  for (int32_t i = 0; i < count; ++i) {
    const bool isLast = i >= count - lastCount;
    int32_t column = inRows ? i % perLine : i / perLine;
    int32_t row = inRows ? i / perLine : i % perLine;
    // Mirrored within its own line, so a short last line is turned by its own length and stays
    // where lastStart puts it.
    if (fromRight) column = (isLast && inRows ? lastCount : columns) - 1 - column;
    if (fromBelow) row = (isLast && !inRows ? lastCount : rows) - 1 - row;
    const Vector2 place = (isLast ? lastStart : start) + corner(column, row);
    RectTransform& child = *children[static_cast<size_t>(i)];
    child.Anchor({0, 1});
    child.Size(cellSize);
    // Places count downwards from the upper left anchor while y points up, hence the minus. The
    // position is that of the pivot: place (100, 200), a cell of 100 and a pivot in the middle
    // give (150, -250).
    child.AnchoredPosition(
        {place.x + cellSize.x * child.Pivot().x, -place.y - cellSize.y * (1 - child.Pivot().y)});
  }
}

// Only sets cellSize; the children move with the next Arrange(). Gaps are taken off first: 320
// with gaps of 10 and 3 columns gives (320 - 20) / 3 = 100. Negative gaps don't enlarge the cells.
void MorrikGridLayoutGroup::FillWithCells(int32_t columns, int32_t rows) {
  const Vector2 size = RectOf(*this).Size();
  const auto cell = [](float room, float gap, int32_t count) {
    const auto cells = static_cast<float>(count);
    return (std::max(room, 0.0f) - std::max(gap * (cells - 1), 0.0f)) / cells;
  };
  cellSize = {cell(size.x - left - right, spacing.x, columns),
              cell(size.y - bottom - top, spacing.y, rows)};
}

// Overwrites constraint, constraintCount and cellSize at each Arrange(). For 7 children the root
// is about 2.65: Floor gives 2, the others 3. minColumn is the least number of rows when those are
// counted first.
void ContentFitterGridGroup::FitCells(int32_t count) {
  const float root = std::sqrt(static_cast<float>(count));
  const float rounded = roundType == ERoundType::Floor  ? std::floor(root)
                        : roundType == ERoundType::Ceil ? std::ceil(root)
                                                        : std::nearbyint(root);
  constraintCount = std::max(static_cast<int32_t>(rounded), minColumn);
  const int32_t lines = LinesFor(count, constraintCount);
  if (aspectAxis == LayoutAxis::Horizontal) {
    constraint = EGridConstraint::FixedColumnCount;
    FillWithCells(constraintCount, lines);
  } else {
    constraint = EGridConstraint::FixedRowCount;
    FillWithCells(lines, constraintCount);
  }
  if (!expand) cellSize.x = cellSize.y = std::min(cellSize.x, cellSize.y);
  // The limits come last, so they hold for square cells too, even if a single one makes them
  // oblong.
  if (maxWidth) cellSize.x = std::min(cellSize.x, *maxWidth);
  if (maxHeight) cellSize.y = std::min(cellSize.y, *maxHeight);
}

void AdaptiveGridElement::AdjustRectTransforms() {
  if (!imageRectTransform || !textRectTransform) return;
  const Vector2 size = RectOf(*this).Size();
  imageRectTransform->Size({size.x / 1.2f, size.y / 1.6f});
  imageRectTransform->AnchoredPosition({0, -0.125f * size.y / 1.6f});
  textRectTransform->Size({size.x / 1.2f, size.y / 3});
  textRectTransform->AnchoredPosition({});
}

void AdaptiveGrid::OnEnabled() {
  if (!gridLayout) gridLayout = Owner().GetComponent<MorrikGridLayoutGroup>();
  if (!gridLayout) gridLayout = Owner().AddComponent<MorrikGridLayoutGroup>();
  // Taken before the first adjustment, which writes this height back together with the new width.
  _initialHeight = RectOf(*this).Size().y;
  AdjustGridLayout();
}

// Needs OnEnabled() to have run, which finds the grid and the height. Up to 3 children share a
// row; beyond that the root is rounded up, so 4 get 2 columns and 5 get 3.
void AdaptiveGrid::AdjustGridLayout() {
  const auto count = static_cast<int32_t>(Owner().ChildCount());
  int32_t columns = std::max(count, 1);
  if (!squaredOrder) {
    if (count > 3) {
      columns = static_cast<int32_t>(std::ceil(std::sqrt(static_cast<float>(count))));
    }
    if (scaleWidth) {
      // These are the counts that need no more than two columns. The width must be set before
      // FillWithCells() reads it.
      const bool isNarrow = count < 3 || count == 4;
      RectOf(*this).Size({isNarrow ? initialWidth / 1.5f : initialWidth, _initialHeight});
    }
  }
  gridLayout->constraint = EGridConstraint::FixedColumnCount;
  gridLayout->constraintCount = columns;
  gridLayout->FillWithCells(columns, LinesFor(std::max(count, 1), columns));
  gridLayout->Arrange();
  for (size_t i = 0; i < Owner().ChildCount(); ++i) {
    auto* element = Owner().Child(i).GetComponent<AdaptiveGridElement>();
    if (element) element->AdjustRectTransforms();
  }
}

}  // namespace ui
