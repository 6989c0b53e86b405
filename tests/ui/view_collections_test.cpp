/*
 * Checks how the view collections create, keep and drop their views: a list, a pool, a static
 * collection, a resizable list and one with unique keys. The fixture registers a template for a
 * small item view and adds the wanted collection to a root object. The tests then compare the ids
 * left in the collection and the state of the views that were dropped.
 */
#include "ui/framework/view_collections.h"

#include "engine/application.h"
#include "ui/framework/keyed_collections.h"

namespace ui {
namespace {

using testing::ElementsAre;

// One number serves as both the parameter and the key, so the same view fits the plain and the
// keyed collections.
struct ItemView : UiView, IParametrizedView<int>, IUniqueView<int> {
  void Parametrize(int id) override {
    this->id = id;
    // Kept to prove the order: a view gets its parameter while still hidden and is shown
    // afterwards.
    shownWhenTold = IsShow();
  }
  int Key() const override { return id; }
  int id = 0;
  bool shownWhenTold = false;
};

struct ViewCollectionsTest : testing::Test {
  ViewCollectionsTest() {
    engine::RegisterTemplate(
        "Item", []() -> ItemView& { return engine::NewObject("Item").AddComponent<ItemView>(); });
  }
  template <class Collection>
  Collection& Make() {
    auto& collection = root.AddComponent<Collection>();
    // The static collection has no template, since its views are handed to it, so this part is
    // compiled only for those that create their own.
    if constexpr (requires { collection.viewTemplate; }) {
      collection.viewTemplate = engine::Template<ItemView>("Item");
      collection.collectionRoot = root;
    }
    return collection;
  }
  static std::vector<int> Ids(const UiViews<ItemView>& views) {
    std::vector<int> ids;
    for (const auto& view : views) ids.push_back(view->id);
    return ids;
  }

  engine::Application app;
  engine::SceneObject& root = engine::NewObject("Root");
};

TEST_F(ViewCollectionsTest, AListDestroysWhatItRemoves) {
  auto& list = Make<UiListCollection<ItemView, int>>();
  // A Ref and not a plain reference, because it can still be asked once the view is destroyed.
  const engine::Ref<ItemView> first = list.Create(1);
  EXPECT_FALSE(first->shownWhenTold);
  EXPECT_TRUE(first->IsShow());
  EXPECT_EQ(first->Owner().Parent(), &root);
  list.Create(2);
  list.Create(3);
  list.RemoveAt(0);
  EXPECT_THAT(Ids(list), ElementsAre(2, 3));
  // The view has left the list already, and removing it again is an error, not a silent miss.
  EXPECT_THROW(list.Remove(*first), std::out_of_range);
  list.Clear();
  // The views and their objects are looked for only after a step, when the destruction has taken
  // effect.
  app.Step(0.1f);
  EXPECT_FALSE(first);
  EXPECT_EQ(root.ChildCount(), 0u);
}

TEST_F(ViewCollectionsTest, APoolHidesAndReusesInTheOrderOfCreation) {
  auto& pool = Make<UiPooledCollection<ItemView, int>>();
  ItemView& a = pool.Create(1);
  ItemView& b = pool.Create(2);
  ItemView& c = pool.Create(3);
  pool.Clear();
  EXPECT_FALSE(a.Owner().ActiveSelf());
  EXPECT_EQ(pool.Count(), 0u);
  // Hidden views are handed out again in the order they were made, so 4 goes to the first and 5 to
  // the second, while the third stays hidden and is not counted.
  EXPECT_EQ(&pool.Create(4), &a);
  EXPECT_EQ(&pool.Create(5), &b);
  EXPECT_TRUE(b.IsShow());
  EXPECT_FALSE(c.IsShow());
  pool.Despawn(a);
  EXPECT_THAT(Ids(pool), ElementsAre(5));
}

TEST_F(ViewCollectionsTest, StaticOnesOnlyForget) {
  auto& collection = Make<UiStaticCollection<ItemView>>();
  ItemView& view = engine::NewObject("Placed", &root).AddComponent<ItemView>();
  collection.Views({view});
  collection.Clear();
  EXPECT_EQ(collection.Count(), 0u);
  EXPECT_TRUE(view.Owner().ActiveSelf());
}

TEST_F(ViewCollectionsTest, ResizingDropsTheOldest) {
  auto& list = Make<UiResizableListCollection<ItemView>>();
  list.Resize(5);
  ItemView& fourth = list[3];
  // Going from 5 to 2 drops indices 0 to 2, so the view that was at index 3 is now the first.
  list.Resize(2);
  EXPECT_EQ(&list[0], &fourth);
  EXPECT_EQ(list.Count(), 2u);
}

TEST_F(ViewCollectionsTest, KeysAreUnique) {
  auto& views = Make<UiUniqueCollection<int, ItemView>>();
  ItemView& seven = views.Create(7);
  views.Create(3);
  EXPECT_THROW(views.Create(7), std::invalid_argument);
  EXPECT_EQ(&views.At(7), &seven);
  EXPECT_FALSE(views.Find(5));
  EXPECT_THROW(views.At(5), std::out_of_range);
  views.Remove(7);
  EXPECT_FALSE(views.Contains(7));
  // The refused second 7 has left nothing behind, so only 3 remains.
  EXPECT_THAT(Ids(views), ElementsAre(3));
}

}  // namespace
}  // namespace ui
