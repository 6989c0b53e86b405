// A small context for the framework's own tests.
#pragma once

#include "runtime/ecs/context.h"

namespace ecs::test {

// Shows from outside whether it was disposed. Nothing here clears the flag on its own, so a
// component reused from the pool still carries it.
struct NumberComponent : IComponent {
  int value = 0;
  bool disposed = false;
  void Dispose() override { disposed = true; }
  std::string ToString() const override { return "Number " + engine::ToText(value); }
};

// These are the component indices, so their order must match the names in TestInfo.
enum { A, B, C, Total };

class TestEntity : public Entity {
 public:
  // Adds the component or replaces the one there. The values are written before ReplaceComponent
  // so that listeners already see them, and disposed is reset because the component may come from
  // the pool.
  NumberComponent& Set(int index, int value) {
    auto& component = CreateComponent<NumberComponent>(index);
    component.value = value;
    component.disposed = false;
    ReplaceComponent(index, component);
    return component;
  }
  // The cast is not checked, so the component must be a NumberComponent, as Set makes it.
  int Value(int index) const { return static_cast<NumberComponent&>(GetComponent(index)).value; }
};

inline ContextInfo TestInfo() {
  return {"Test", {"A", "B", "C"}, {typeid(NumberComponent), typeid(NumberComponent), typeid(int)}};
}

class TestContext : public Context<TestEntity> {
 public:
  explicit TestContext(int startCreationIndex = 0,
                       RetainCounting retainCounting = RetainCounting::CountOnly)
      : Context(TestInfo(), startCreationIndex, retainCounting) {}

  TestEntity& Create(std::initializer_list<int> indices, int value = 0) {
    TestEntity& entity = CreateEntity();
    for (int index : indices) entity.Set(index, value);
    return entity;
  }
};

using TestMatcher = Matcher<TestEntity>;

// Slots, in order.
inline std::vector<int> Slots(const Entities<TestEntity>& entities) {
  std::vector<int> slots;
  for (const TestEntity& entity : entities) slots.push_back(entity.Id().index);
  return slots;
}

}  // namespace ecs::test
