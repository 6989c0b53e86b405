/*
 * Covers the container from binding to disposal: which binding answers a request, how constructor
 * parameters are filled in, what errors say, and in which order services are disposed and freed.
 * The tests build containers through a builder, often a child below a parent, and resolve from
 * them. Numbered fake services log their disposal and destruction to one shared list, which the
 * fixture clears before a test, so that order can be compared as text.
 */
#include "runtime/di/container.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "runtime/di/container_builder.h"
#include "runtime/di/hollin_logger.h"

namespace {

using di::Container;
using di::ContainerBuilder;
using di::Lookup;
using testing::ElementsAre;
using testing::HasSubstr;

std::vector<std::string>& Events() {
  static std::vector<std::string> events;
  return events;
}

struct IService {
  virtual ~IService() = default;
  virtual std::string Id() const = 0;
};

// N makes separate types out of one template and is also the Id, so a log line tells which service
// it came from.
template <int N>
struct Service : IService, di::IDisposable {
  ~Service() override { Events().push_back("free " + Id()); }
  std::string Id() const override { return std::to_string(N); }
  void Dispose() override { Events().push_back("dispose " + Id()); }
};

class ContainerTest : public testing::Test {
 protected:
  void SetUp() override { Events().clear(); }
  template <class Extend>
  static std::shared_ptr<Container> Build(Extend extend, std::shared_ptr<Container> parent = {}) {
    ContainerBuilder builder;
    builder.Parent(std::move(parent));
    extend(builder);
    return builder.Build();
  }
};

std::vector<std::string> Ids(const std::vector<IService*>& services) {
  std::vector<std::string> ids;
  for (const IService* service : services) ids.push_back(service->Id());
  return ids;
}

TEST_F(ContainerTest, FindsTheNearestFirstBinding) {
  const auto parent = Build([](auto& b) { b.template AddSingleton<Service<1>, IService>(); });
  const auto child = Build(
      [](auto& b) {
        b.template AddSingleton<Service<2>, IService>();
        b.template AddSingleton<Service<3>, IService>();
      },
      parent);
  // The child answers before the parent, and among its own bindings the first one registered wins,
  // so 2 is chosen over 3 and 1.
  EXPECT_EQ(child->Resolve<IService>().Id(), "2");
  // Own bindings come first in order of registration, then the parent's.
  EXPECT_THAT(Ids(child->All<IService>()), ElementsAre("2", "3", "1"));
  EXPECT_THAT(Ids(child->All<IService>(Lookup::Local)), ElementsAre("2", "3"));
  EXPECT_EQ(&child->Resolve<IService>(), &child->Resolve<IService>());
  // Service<2> was bound under IService alone, so its own type is no contract here. Resolve throws
  // for that, while All returns an empty list.
  EXPECT_THROW(child->Resolve<Service<2>>(), di::UnknownContractException);
  EXPECT_TRUE(child->All<Service<2>>().empty());
  EXPECT_EQ(&child->Resolve<Container>(), child.get());
}

TEST_F(ContainerTest, DisposesNewestFirstAndFreesLater) {
  auto parent = Build([](auto& b) {
    b.template AddSingleton<Service<1>, IService>();
    b.template AddSingleton<Service<2>>();
    // A ready instance belongs to the container from the build on. That makes it the oldest entry
    // and the last to be disposed, although it is not resolved here.
    b.AddInstance(std::make_shared<Service<3>>());
  });
  auto child = parent->Scope([](auto& b) { b.template AddTransient<Service<4>>(); });
  child->Resolve<IService>();
  child->Resolve<Service<4>>();
  // Asked for through the child but bound as a singleton in the parent, which therefore owns it.
  // It is disposed after 4, the child's own service, although it was made later.
  child->Resolve<Service<2>>();
  parent->Dispose();
  // A second Dispose must not dispose the services again, so the list below has no repeats.
  parent->Dispose();
  EXPECT_THAT(Events(), ElementsAre("dispose 4", "dispose 2", "dispose 1", "dispose 3"));
  Events().clear();
  // The child holds its parent, so letting go of this pointer frees nothing until the child goes
  // too.
  parent.reset();
  EXPECT_TRUE(Events().empty()) << "the child may still use what the parent made";
  child.reset();
  EXPECT_THAT(Events(), ElementsAre("free 4", "free 2", "free 1", "free 3"));
}

TEST_F(ContainerTest, AServiceThatFailsToDisposeDoesNotStopTheOthers) {
  struct Failing : di::IDisposable {
    void Dispose() override { throw std::runtime_error("cannot"); }
  };
  const auto container = Build([](auto& b) {
    b.template AddSingleton<Service<1>>();
    b.template AddSingleton<Failing>();
  });
  container->Resolve<Service<1>>();
  // Resolved last and so disposed first, which means the exception comes before the turn of
  // Service<1>.
  container->Resolve<Failing>();
  engine::LogCapture log;
  container->Dispose();
  EXPECT_THAT(Events(), ElementsAre("dispose 1"));
  EXPECT_EQ(log.Errors("cannot"), 1);
}

// Constructors

struct Consumer {
  Consumer(Service<1>& one, const IService& any, std::vector<IService*> all,
           di::Local<std::vector<IService*>> own, Container& container, float factor = 2)
      : one(one), any(any), all(all), own(own.value), container(container), factor(factor) {}
  Service<1>& one;
  const IService& any;
  std::vector<IService*> all, own;
  Container& container;
  float factor;
};
// Inherited constructors must be recognised with the same parameters as the base's own.
struct DerivedConsumer : Consumer {
  using Consumer::Consumer;
};
// A constructor with one parameter has the same shape as the copy constructor, so the container
// must tell the two apart.
struct OneParameter {
  explicit OneParameter(IService& service) : service(service) {}
  IService& service;
};
struct DerivedOneParameter : OneParameter {
  using OneParameter::OneParameter;
};
// The parameter order 3, 1, 2 differs from the order in which the test registers them, so the log
// can show which of the two was followed.
struct ResolvesInOrder {
  ResolvesInOrder(Service<3>&, Service<1>&, Service<2>&) {}
};

TEST_F(ContainerTest, ConstructorParametersAreResolved) {
  const auto parent = Build([](auto& b) {
    b.template AddSingleton<Service<1>>();
    // A second binding of the same class is a separate singleton. It answers for IService, while
    // the one above answers for Service<1>.
    b.template AddSingleton<Service<1>, IService>();
  });
  const auto child = Build(
      [](auto& b) {
        b.template AddSingleton<Service<2>, IService>();
        b.template AddTransient<DerivedConsumer>();
        b.template AddTransient<DerivedOneParameter>();
      },
      parent);
  const auto& consumer = child->Resolve<DerivedConsumer>();
  EXPECT_EQ(&consumer.one, &parent->Resolve<Service<1>>());
  EXPECT_EQ(consumer.any.Id(), "2");
  EXPECT_THAT(Ids(consumer.all), ElementsAre("2", "1"));
  EXPECT_THAT(Ids(consumer.own), ElementsAre("2"));
  // The consumer is bound in the child, so it is handed the child and not the parent.
  EXPECT_EQ(&consumer.container, child.get());
  // Nothing is bound for float, so the default argument stays in force.
  EXPECT_EQ(consumer.factor, 2);
  EXPECT_EQ(child->Resolve<DerivedOneParameter>().service.Id(), "2");
}

TEST_F(ContainerTest, ParametersAreResolvedFromLeftToRight) {
  const auto container = Build([](auto& b) {
    b.template AddSingleton<Service<1>>();
    b.template AddSingleton<Service<2>>();
    b.template AddSingleton<Service<3>>();
    b.template AddSingleton<ResolvesInOrder>();
  });
  container->Resolve<ResolvesInOrder>();
  container->Dispose();
  // Disposal runs backwards through creation, so 2, 1, 3 means they were made as 3, 1, 2. C++
  // leaves the order of ordinary function arguments open, so this has to be arranged on purpose.
  EXPECT_THAT(Events(), ElementsAre("dispose 2", "dispose 1", "dispose 3"));
}

TEST_F(ContainerTest, WhatMayBeMissingIsNull) {
  struct Guest {
    // A pointer parameter is optional and becomes null if nothing is bound, where a missing
    // reference is an error.
    explicit Guest(IService* service) : service(service) {}
    IService* service;
  };
  EXPECT_EQ(Build([](auto&) {})->Construct<Guest>()->service, nullptr);
  const auto parent = Build([](auto& b) { b.template AddSingleton<Service<1>, IService>(); });
  // The child is gone after this statement, but the service belongs to the parent, which lives on.
  EXPECT_EQ(Build([](auto&) {}, parent)->Construct<Guest>()->service, &parent->Resolve<IService>());
}

struct Hen;
struct Egg {
  explicit Egg(Hen&) {}
};
struct Hen {
  explicit Hen(Egg&) {}
};

TEST_F(ContainerTest, ErrorsTellTheWholeChain) {
  const auto message = [](const auto& resolve) -> std::string {
    try {
      resolve();
    } catch (const std::exception& error) {
      return error.what();
    }
    return "";
  };
  // The cycle has to be noticed for both lifetimes, with the same text.
  for (const bool transient : {false, true}) {
    const auto container = Build([&](auto& b) {
      if (transient) {
        b.template AddTransient<Hen>().template AddTransient<Egg>();
      } else {
        b.template AddSingleton<Hen>().template AddSingleton<Egg>();
      }
    });
    // There is one line per object under construction, outermost first, and then the cause: Hen
    // needs Egg, which needs Hen again.
    EXPECT_EQ(message([&] { container->Resolve<Hen>(); }),
              "Error occurred while instantiating object type 'Hen'\n\n"
              "Error occurred while instantiating object type 'Egg'\n\n"
              "Cannot resolve type 'Hen' with circular dependencies in container Hollin.Container");
  }
  const auto container = Build([](auto& b) { b.template AddSingleton<OneParameter>(); });
  EXPECT_EQ(message([&] { container->Resolve<OneParameter>(); }),
            "Error occurred while instantiating object type 'OneParameter'\n\n"
            "Cannot resolve contract 'IService'.");
  // Namespaces are written with dots instead of colons.
  EXPECT_THAT(message([&] { container->Resolve<di::IDisposable>(); }),
              HasSubstr("'di.IDisposable'"));
}

// Asks for Egg after construction, so the failure comes from member injection and not from a
// constructor parameter.
struct WantsMember : di::IInjectable {
  void InjectMembers(Container& container) override { container.Resolve<Egg>(); }
};
struct WantsWantsMember {
  explicit WantsWantsMember(WantsMember&) {}
};

TEST_F(ContainerTest, EverythingMissingIsToldAtOnceWithWhoWantedIt) {
  const auto container = Build([](auto& b) {
    b.template AddSingleton<WantsWantsMember>();
    b.template AddSingleton<OneParameter>();
    b.template AddSingleton<WantsMember>();
    // The comma resolves Service<3> first. It is not bound, so the exception leaves before the
    // factory can ask for Hen, its own contract.
    b.template AddSingleton<Hen>(
        [](Container& c) -> Hen& { return c.Resolve<Service<3>>(), c.Resolve<Hen>(); });
    b.template AddSingleton<Service<2>>();
  });
  // Four bindings fail but three messages come back: WantsWantsMember fails only through
  // WantsMember, so the missing Egg is told once. The failures do not keep Service<2> from being
  // resolved afterwards.
  EXPECT_THAT(container->CreateAll(),
              ElementsAre(AllOf(HasSubstr("'OneParameter'"), HasSubstr("'IService'")),
                          AllOf(HasSubstr("WantsMember'"), HasSubstr("'Egg'")),
                          AllOf(HasSubstr("'Hen'"), HasSubstr("'Service<3>'"))));
  EXPECT_EQ(&container->Resolve<Service<2>>(), &container->Resolve<Service<2>>());
}

// Builder

struct Eager : di::INonLazy, IService, di::IInjectable {
  Eager() { Events().push_back("eager"); }
  std::string Id() const override { return "eager"; }
  void InjectMembers(Container&) override { Events().push_back("injected"); }
};

TEST_F(ContainerTest, NonLazyServicesComeWithTheContainer) {
  ContainerBuilder builder;
  // Only IService is bound, so being non-lazy is found from the class and not from a contract.
  builder.AddSingleton<Eager, IService>();
  (void)builder.OnContainerBuilt().Subscribe([](Container& container) {
    Events().push_back("built");
    (void)container.OnCreated().Subscribe(
        [](const di::Instance&) { Events().push_back("created"); });
  });
  const auto container = builder.Build();
  // The built callback runs before non-lazy services are made, so a listener added there still
  // hears of them. Members are injected before the creation is announced.
  EXPECT_THAT(Events(), ElementsAre("built", "eager", "injected", "created"));
  container->Resolve<IService>();
  (void)container->Construct<Eager>();
  // Resolve returned the existing singleton without a new event. Construct made and injected
  // another object but did not announce it.
  EXPECT_THAT(Events(), ElementsAre("built", "eager", "injected", "created", "eager", "injected"));
}

TEST_F(ContainerTest, FactoriesAndInstances) {
  // Declared outside the block so that it outlives the container, which only refers to it.
  Service<1> borrowed;
  int calls = 0;
  {
    const auto container = Build([&](auto& b) {
      b.template AddSingleton<Service<2>, IService>([&](Container&) {
        ++calls;
        return std::make_unique<Service<2>>();
      });
      b.template AddInstance<IService, di::IDisposable>(borrowed);
      // Returns a reference to an existing service, here the first IService binding. That is
      // Service<2>, so 2 appears twice in the list below and the factory does not call itself.
      b.template AddSingleton<IService>(
          [](Container& c) -> IService& { return c.Resolve<IService>(); });
    });
    EXPECT_THAT(Ids(container->All<IService>()), ElementsAre("2", "1", "2"));
    EXPECT_EQ(container->Resolve<IService>().Id(), "2");
    // IService and IDisposable are unrelated bases of one object, so it takes a dynamic_cast to
    // get from one to the other before addresses are compared.
    EXPECT_EQ(dynamic_cast<IService*>(&container->Resolve<di::IDisposable>()), &borrowed);
    EXPECT_EQ(calls, 1);
  }
}

TEST(HollinLogger, DropsLinesBelowItsLevel) {
  std::vector<std::string> lines;
  di::HollinLogger::Logger([&](std::string_view line, auto...) { lines.emplace_back(line); });
  di::HollinLogger::Log("hidden", di::LogLevel::Development);
  // The announcement of this change is itself below Error, so it is dropped.
  di::HollinLogger::UpdateLogLevel(di::LogLevel::Error);
  // The new level applies before it is announced, so this line is shown.
  di::HollinLogger::UpdateLogLevel(di::LogLevel::Info);
  di::HollinLogger::Log("shown", di::LogLevel::Info);
  // The logger is static and its callback refers to lines, so it must be removed before lines goes
  // out of scope.
  di::HollinLogger::Logger(nullptr);
  EXPECT_THAT(lines, ElementsAre("Hollin LogLevel set to Info", "shown"));
}

}  // namespace
