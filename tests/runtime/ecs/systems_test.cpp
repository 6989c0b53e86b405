/*
 * Checks how systems are run in sequence and how command systems work off a buffer. Systems can be
 * added by reference or handed over, and can be nested, since a collection of systems is itself a
 * system. The tests read the order of calls from a shared string. The command tests let a system
 * add to the very queue it is working through.
 */
#include "runtime/ecs/systems.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "runtime/ecs/command_system.h"

namespace ecs::test {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Noting : public IInitializeSystem, public IUpdateSystem, public ICleanupSystem {
 public:
  Noting(std::string& log, char name) : _log(log), _name(name) {}
  void Initialize() override { Note('i'); }
  void Update() override { Note('u'); }
  void Cleanup() override { Note('c'); }

 private:
  // Adds the name, the phase and a space, so "au " is the update of a.
  void Note(char phase) { _log += {_name, phase, ' '}; }

  std::string& _log;
  char _name;
};

TEST(Systems, RunsEachPhaseInOrderOfAdding) {
  std::string log;
  Noting a(log, 'a');
  Systems inner, outer;
  inner.Add(std::make_unique<Noting>(log, 'b')).Add(a);
  // a is in here twice, directly and through inner, and is called once for each. What is added by
  // reference is not owned and must outlive the collection.
  outer.Add(a).Add(inner).Add(std::make_unique<Noting>(log, 'd'));
  outer.Initialize();
  outer.Update();
  // Noting has no late update, so this adds nothing to the log.
  outer.LateUpdate();
  EXPECT_EQ(log, "ai bi ai di au bu au du ");
}

TEST(Systems, OneThatFailsIsToldOnceAndStopsNoOther) {
  struct Failing : IUpdateSystem, ICleanupSystem {
    void Update() override { throw std::runtime_error("lost"); }
    void Cleanup() override { throw std::runtime_error("lost too"); }
  } failing;
  std::string noted;
  Systems inner, outer;
  inner.Add(failing).Add(std::make_unique<Noting>(noted, 'a'));
  outer.Add(inner).Add(std::make_unique<Noting>(noted, 'b'));
  engine::LogCapture log;
  for (int frame = 0; frame < 3; ++frame) {
    outer.Update();
    outer.Cleanup();
  }
  EXPECT_EQ(noted, "au bu ac bc au bu ac bc au bu ac bc ");
  EXPECT_EQ(log.Errors("Failing failed"), 1);
  // "lost too" contains "lost" as well, so an error told for Cleanup would make this 2. Six
  // failures in three frames leave a single message.
  EXPECT_EQ(log.Errors("lost"), 1);
  EXPECT_EQ(log.Errors(), 1);
}

struct Pay {
  int amount = 0;
};

class PaySystem : public ForEachCommandUpdateSystem<Pay> {
 public:
  explicit PaySystem(CommandBuffer& buffer) : ForEachCommandUpdateSystem(buffer), _buffer(buffer) {}

  bool keep = false;
  std::vector<int> paid;

 private:
  bool CleanUp() const override { return !keep; }
  void Execute(Pay& pay) override {
    // Read before the queue grows, so nothing here depends on the reference staying valid
    // afterwards.
    paid.push_back(pay.amount);
    // More than the queue holds without moving.
    for (int i = 0; i < 100; ++i) _buffer.Create<Pay>().amount = -1;
  }

  CommandBuffer& _buffer;
};

TEST(CommandSystem, ServesWhatWasQueuedBeforeIt) {
  CommandBuffer buffer, other;
  PaySystem system(buffer);
  for (int amount : {1, 2, 3}) buffer.Create<Pay>().amount = amount;
  other.Create<Pay>().amount = 9;
  buffer.Create<int>() = 4;
  system.Update();
  // The 300 commands made meanwhile, each with -1, are not served.
  EXPECT_THAT(system.paid, ElementsAre(1, 2, 3));

  // Its own commands are gone, and so are the values of the old ones.
  EXPECT_THAT(buffer.GetCommands<Pay>(), IsEmpty());
  // A fresh value, not what an earlier command left in the storage.
  EXPECT_EQ(buffer.Create<Pay>().amount, 0);
  EXPECT_THAT(buffer.GetCommands<int>(), ElementsAre(4));
  EXPECT_EQ(other.GetCommands<Pay>().size(), 1u);
}

TEST(CommandSystem, CanLeaveCommandsForOthers) {
  CommandBuffer buffer;
  PaySystem system(buffer);
  system.keep = true;
  buffer.Create<Pay>().amount = 1;
  system.Update();
  // The one served and the 100 its execution added.
  EXPECT_EQ(buffer.GetCommands<Pay>().size(), 101u);
}

}  // namespace
}  // namespace ecs::test
