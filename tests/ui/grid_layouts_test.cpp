/*
 * Checks where three grid layouts put their cells and how large they make them. Each test builds a
 * grid of empty cells through the fixture, sets its fields and then calls the layout by hand, so
 * nothing waits for a frame. The first test reads positions back; the other two run tables of
 * cases and read sizes.
 */
#include "ui/widgets/grid_layouts.h"

#include "engine/application.h"

namespace ui {
namespace {

using engine::NewElement;
using engine::RectOf;
using engine::Vector2;
using testing::ElementsAre;

struct GridLayoutsTest : testing::Test {
  template <class T>
  T& Grid(int children, Vector2 size) {
    engine::SceneObject& object = NewElement("Grid");
    RectOf(object).Size(size);
    for (int i = 0; i < children; ++i) NewElement("Cell", &object);
    return object.AddComponent<T>();
  }
  // Middles of the cells, from the grid's upper left corner.
  static std::vector<Vector2> Places(const engine::Component& grid) {
    std::vector<Vector2> places;
    for (size_t i = 0; i < grid.Owner().ChildCount(); ++i) {
      const Vector2 place = RectOf(grid.Owner().Child(i)).AnchoredPosition();
      // Anchored y falls below zero going down, so it is negated to count downwards.
      places.push_back({place.x, -place.y});
    }
    return places;
  }

  engine::Application app;
};

TEST_F(GridLayoutsTest, AnUnfinishedLineIsAlignedForItself) {
  auto& grid = Grid<MorrikGridLayoutGroup>(4, {330, 300});
  grid.cellSize = {100, 50};
  grid.spacing = {10, 20};
  grid.Arrange();
  // Three cells take 3 * 100 + 2 * 10 = 320 of 330, which leaves 5 on each side and puts the first
  // middle at 55. The lone fourth has 230 to spare, starts at 115 and has its middle at 165.
  EXPECT_THAT(Places(grid), ElementsAre(Vector2(55, 115), Vector2(165, 115), Vector2(275, 115),
                                        Vector2(165, 185)));
  grid.startCorner = EGridCorner::UpperRight;
  grid.Arrange();
  EXPECT_THAT(Places(grid), ElementsAre(Vector2(275, 115), Vector2(165, 115), Vector2(55, 115),
                                        Vector2(165, 185)));
  grid.startAxis = engine::LayoutAxis::Vertical;
  grid.constraint = EGridConstraint::FixedRowCount;
  grid.constraintCount = 4;
  grid.startCorner = EGridCorner::LowerLeft;
  // The column is 4 * 50 + 3 * 20 = 260 high and a y of 1 keeps it at the top, so the first cell,
  // counted from the lower corner, has its middle at 235.
  grid.alignment = {0, 1};
  grid.Arrange();
  EXPECT_THAT(Places(grid),
              ElementsAre(Vector2(50, 235), Vector2(50, 165), Vector2(50, 95), Vector2(50, 25)));
  // Without cells the call only has to come back.
  Grid<MorrikGridLayoutGroup>(0, {100, 100}).Arrange();
}

TEST_F(GridLayoutsTest, CellsFillTheRoom) {
  // The columns agree with the rounded root of the count: 7 gives 2.65, so 3, in three rows of 120
  // / 3 = 40. Here minColumn raises the number, and without expand the cell is a square of the
  // smaller side.
  const struct {
    int children, minColumn;
    bool expand;
    int columns;
    Vector2 cell;
  } cases[] = {
      {5, 0, true, 2, {150, 40}}, {7, 0, true, 3, {100, 40}}, {10, 0, true, 3, {100, 30}},
      {5, 4, true, 4, {75, 60}},  {5, 0, false, 2, {40, 40}},
  };
  for (const auto& one : cases) {
    auto& grid = Grid<ContentFitterGridGroup>(one.children, {300, 120});
    grid.minColumn = one.minColumn;
    grid.expand = one.expand;
    grid.Arrange();
    EXPECT_EQ(grid.constraintCount, one.columns) << one.children;
    EXPECT_EQ(grid.cellSize, one.cell) << one.children;
  }
}

TEST_F(GridLayoutsTest, AnAdaptiveGridIsNarrowWhileItHoldsLittle) {
  // Two columns are enough for two or four cells, and the grid then takes 200 of its initial 300;
  // three and five need the whole width. An empty grid gets one cell as large as the narrow grid.
  const struct {
    int children;
    float width;
    Vector2 cell;
  } cases[] = {{0, 200, {200, 120}},
               {2, 200, {100, 120}},
               {3, 300, {100, 120}},
               {4, 200, {100, 60}},
               {5, 300, {100, 60}}};
  for (const auto& one : cases) {
    auto& grid = Grid<AdaptiveGrid>(one.children, {300, 120});
    grid.initialWidth = 300;
    grid.AdjustGridLayout();
    EXPECT_EQ(RectOf(grid).Size(), Vector2(one.width, 120)) << one.children;
    EXPECT_EQ(grid.gridLayout->cellSize, one.cell) << one.children;
  }
}

}  // namespace
}  // namespace ui
