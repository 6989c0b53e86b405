// Creates, finds and disposes the services of one scope. Containers form a tree: what one does not
// bind its parents are asked for. Made by ContainerBuilder; the bindings never change afterwards.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/events.h"
#include "runtime/di/construct.h"
#include "runtime/di/exceptions.h"
#include "runtime/di/instance.h"
#include "runtime/di/type_key.h"

namespace di {

class ContainerBuilder;

enum class Lifetime : uint8_t { Singleton = 0, Transient = 1 };
enum class Lookup : uint8_t { WithParents, Local };

// Knows how to come by the object of one binding.
class Resolver {
 public:
  using Make = std::function<Instance(Container&)>;

  Resolver(TypeKey type, Lifetime lifetime, Make make);
  // A ready object.
  Resolver(TypeKey type, Instance value);

  Lifetime GetLifetime() const { return _lifetime; }
  void* Resolve(Container& container);
  // Disposes a ready object that nobody asked for; the others are on their container's list.
  void Dispose();

 private:
  TypeKey _type;
  Lifetime _lifetime;
  Make _make;
  Instance _value;
  void* _singleton = nullptr;
  bool _inConstruction = false;
  std::exception_ptr _failure;
};

// A resolver under one of its contracts.
struct Contract {
  TypeKey key;
  std::shared_ptr<Resolver> resolver;
  void* (*cast)(void* object);
};

class Container : public std::enable_shared_from_this<Container> {
 public:
  ~Container();
  Container(const Container&) = delete;
  Container& operator=(const Container&) = delete;

  // The first binding of the nearest container that has one.
  template <class T>
  T& Resolve(Lookup lookup = Lookup::WithParents) {
    return *static_cast<T*>(Resolve(KeyOf<std::remove_cv_t<T>>(), lookup));
  }

  // Null when nobody bound it.
  template <class T>
  T* ResolveOrNull() {
    return IsBound(KeyOf<std::remove_cv_t<T>>()) ? &Resolve<T>() : nullptr;
  }

  // Every binding in the order of binding, this container's first, then its parents'.
  template <class T>
  std::vector<T*> All(Lookup lookup = Lookup::WithParents) {
    std::vector<T*> all;
    ForAll(KeyOf<std::remove_cv_t<T>>(), lookup,
           [&](void* object) { all.push_back(static_cast<T*>(object)); });
    return all;
  }

  // A new object that belongs to the caller: neither announced nor disposed here.
  template <class T>
  std::unique_ptr<T> Construct() {
    std::unique_ptr<T> object;
    try {
      object = detail::Create<T>(*this);
    } catch (const std::exception& inner) {
      throw ConstructorInjectorException(KeyOf<T>(), inner);
    }
    Inject(*object);
    return object;
  }

  template <class T>
  T& Inject(T& object) {
    if constexpr (std::is_convertible_v<T*, IInjectable*>) {
      InjectMembers(object);
    } else if constexpr (std::is_polymorphic_v<T>) {
      if (auto* injectable = dynamic_cast<IInjectable*>(&object)) InjectMembers(*injectable);
    }
    return object;
  }

  // Creates whatever is bound here and not made yet. Tells what could not be made, and who wanted
  // it: each cause once.
  std::vector<std::string> CreateAll();

  // A child container, disposed with this one at the latest.
  [[nodiscard]] std::shared_ptr<Container> Scope(
      const std::function<void(ContainerBuilder&)>& extend = nullptr);

  // Tells of every object that this container constructed or first handed out.
  engine::Signal<const Instance&>& OnCreated() { return _onCreated; }

  // Ends children and services, newest first. Their memory stays until the container is freed,
  // because views and running callbacks may still touch it.
  void Dispose();

  bool IsDisposed() const { return _isDisposed; }
  const std::string& Name() const { return _name; }
  const std::shared_ptr<Container>& Parent() const { return _parent; }
  const std::vector<Container*>& Children() const { return _children; }

 private:
  friend ContainerBuilder;
  friend Resolver;

  Container(std::string name, std::shared_ptr<Container> parent,
            std::vector<std::shared_ptr<Resolver>> resolvers,
            const std::vector<Contract>& contracts);

  void InjectMembers(IInjectable& object);
  void* Resolve(TypeKey contract, Lookup lookup);
  void ForAll(TypeKey contract, Lookup lookup, const std::function<void(void*)>& action);
  const std::vector<Contract>* Find(TypeKey contract) const;
  bool IsBound(TypeKey contract) const;
  void* Resolve(const Contract& contract, Container& origin);
  void Own(Instance instance);

  std::string _name;
  std::shared_ptr<Container> _parent;
  std::vector<Container*> _children;
  std::vector<std::shared_ptr<Resolver>> _resolvers;
  std::unordered_map<TypeKey, std::vector<Contract>> _contracts;
  std::vector<Instance> _created;
  std::vector<Instance> _disposed;
  engine::Signal<const Instance&> _onCreated;
  bool _isDisposed = false;
};

namespace detail {

template <class Constructed>
template <ServiceFor<Constructed> T>
Argument<Constructed>::operator T&() const {
  return container.Resolve<T>();
}

template <class Constructed>
template <ServiceFor<Constructed> T>
Argument<Constructed>::operator T*() const {
  return container.ResolveOrNull<T>();
}

template <class Constructed>
template <class T>
Argument<Constructed>::operator std::vector<T*>() const {
  return container.All<T>();
}

template <class Constructed>
template <class T>
Argument<Constructed>::operator Local<T&>() const {
  return {container.Resolve<T>(Lookup::Local)};
}

template <class Constructed>
template <class T>
Argument<Constructed>::operator Local<std::vector<T*>>() const {
  return {container.All<T>(Lookup::Local)};
}

}  // namespace detail
}  // namespace di
