// Collects bindings, in the order in which they will be found, and builds a Container of them.
//
//   builder.AddSingleton<WalletService, IWalletService>();
//   builder.AddInstance<IBuildSetting>(buildSetting);
#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "runtime/di/container.h"

namespace di {

class ContainerBuilder {
 public:
  const std::string& Name() const { return _name; }
  void Name(std::string name) { _name = std::move(name); }
  // Installers may already ask the parent for services.
  const std::shared_ptr<Container>& Parent() const { return _parent; }
  void Parent(std::shared_ptr<Container> parent) { _parent = std::move(parent); }

  // The object is found under the contracts given, or under its own class when there are none.
  template <class T, class... Contracts>
  ContainerBuilder& AddSingleton() {
    return Bind<T, Contracts...>(
        std::make_shared<Resolver>(KeyOf<T>(), Lifetime::Singleton, &Constructed<T>));
  }

  template <class T, class... Contracts>
  ContainerBuilder& AddTransient() {
    return Bind<T, Contracts...>(
        std::make_shared<Resolver>(KeyOf<T>(), Lifetime::Transient, &Constructed<T>));
  }

  // The factory is given the container and returns a T&, which somebody else frees, or a smart
  // pointer. Members of its object are not injected.
  template <class T, class... Contracts, std::invocable<Container&> Factory>
  ContainerBuilder& AddSingleton(Factory factory) {
    auto make = [factory = std::move(factory)](Container& container) mutable {
      try {
        if constexpr (std::is_lvalue_reference_v<std::invoke_result_t<Factory&, Container&>>) {
          return Instance::Of<T>(factory(container));
        } else {
          std::shared_ptr<T> object = factory(container);
          return Instance::Of(*object, object);
        }
      } catch (const std::exception& inner) {
        throw ConstructorInjectorException(KeyOf<T>(), inner);
      }
    };
    return Bind<T, Contracts...>(
        std::make_shared<Resolver>(KeyOf<T>(), Lifetime::Singleton, std::move(make)));
  }

  // A ready object. The container disposes it, and frees it if it was given as a shared_ptr.
  template <class... Contracts, class T>
  ContainerBuilder& AddInstance(T& instance) {
    return Bind<T, Contracts...>(std::make_shared<Resolver>(KeyOf<T>(), Instance::Of(instance)));
  }
  template <class... Contracts, class T>
  ContainerBuilder& AddInstance(std::shared_ptr<T> instance) {
    T& object = *instance;
    return Bind<T, Contracts...>(
        std::make_shared<Resolver>(KeyOf<T>(), Instance::Of(object, std::move(instance))));
  }

  // Told of the container before its first service is created.
  engine::Signal<Container&>& OnContainerBuilt() { return _onContainerBuilt; }

  // Creates the services that are INonLazy before it returns.
  [[nodiscard]] std::shared_ptr<Container> Build();

 private:
  template <class T>
  static Instance Constructed(Container& container) {
    std::shared_ptr<T> object = container.Construct<T>();
    return Instance::Of(*object, object);
  }

  template <class T, class... Contracts>
  ContainerBuilder& Bind(std::shared_ptr<Resolver> resolver) {
    if constexpr (sizeof...(Contracts) == 0) {
      AddContract<T, T>(resolver);
    } else {
      (AddContract<T, Contracts>(resolver), ...);
    }
    if constexpr (std::is_convertible_v<T*, INonLazy*>) AddContract<T, INonLazy>(resolver);
    _resolvers.push_back(std::move(resolver));
    return *this;
  }

  template <class T, class Contract>
  void AddContract(const std::shared_ptr<Resolver>& resolver) {
    static_assert(std::is_convertible_v<T*, Contract*>,
                  "The class does not implement the contract");
    _contracts.push_back({KeyOf<Contract>(), resolver, [](void* object) -> void* {
                            return static_cast<Contract*>(static_cast<T*>(object));
                          }});
  }

  std::string _name;
  std::shared_ptr<Container> _parent;
  std::vector<std::shared_ptr<Resolver>> _resolvers;
  std::vector<Contract> _contracts;
  engine::Signal<Container&> _onContainerBuilt;
};

// Adds the bindings of one part of the game.
class IInstaller {
 public:
  virtual ~IInstaller() = default;
  virtual void InstallBindings(ContainerBuilder& builder) = 0;
};

}  // namespace di
