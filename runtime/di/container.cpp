/*
 * Turns bindings into objects and ends them again in reverse order. A lookup climbs from the
 * container asked through its parents until one has a binding; the resolver of that binding makes
 * or recalls the object, and whatever is new goes on the list of the container that owns it.
 * Constructor arguments are resolved inside the call that makes their user, so they are listed
 * before it. Disposal walks the list backwards, so a user ends before the services it was built
 * from.
 */
#include "runtime/di/container.h"

#include <algorithm>
#include <ranges>

#include "runtime/di/container_builder.h"
#include "runtime/di/hollin_logger.h"

namespace di {

Resolver::Resolver(TypeKey type, Lifetime lifetime, Make make)
    : _type(type), _lifetime(lifetime), _make(std::move(make)) {}

Resolver::Resolver(TypeKey type, Instance value)
    : _type(type), _lifetime(Lifetime::Singleton), _value(std::move(value)) {}

void* Resolver::Resolve(Container& container) {
  if (_singleton) return _singleton;
  if (_failure) std::rethrow_exception(_failure);
  // With A needing B and B needing A, the second call for A finds the flag set and throws. On the
  // way out both flags are cleared, and singletons keep the failure for later calls.
  if (_inConstruction) throw CircularDependencyException(_type);
  _inConstruction = true;
  Instance instance;
  if (_value.object) {
    // Moved out, so that from now on the container's list disposes it and Resolver::Dispose finds
    // nothing left.
    instance = std::exchange(_value, {});
  } else {
    try {
      instance = _make(container);
    } catch (...) {
      _inConstruction = false;
      // A singleton is not tried again: half of what it set up may still be there.
      if (_lifetime == Lifetime::Singleton) _failure = std::current_exception();
      throw;
    }
  }
  _inConstruction = false;
  void* object = instance.object;
  // Set before Own, whose signal may lead a listener to ask for the same object again.
  if (_lifetime == Lifetime::Singleton) _singleton = object;
  container.Own(std::move(instance));
  return object;
}

void Resolver::Dispose() {
  _value.Dispose();
}

Container::Container(std::string name, std::shared_ptr<Container> parent,
                     std::vector<std::shared_ptr<Resolver>> resolvers,
                     const std::vector<Contract>& contracts)
    : _name(std::move(name)), _parent(std::move(parent)), _resolvers(std::move(resolvers)) {
  for (const Contract& contract : contracts) _contracts[contract.key].push_back(contract);

  // Whoever asks for the container gets the one that serves him, whatever was bound.
  Instance self;
  // Without owner and disposable, so the container neither frees nor disposes itself when it
  // stands on its own list.
  self.object = this;
  _contracts[KeyOf<Container>()] = {{KeyOf<Container>(),
                                     std::make_shared<Resolver>(KeyOf<Container>(), self),
                                     [](void* object) { return object; }}};
  // A raw pointer, because the child holds its parent by shared_ptr and a cycle of those would
  // free neither. Dispose takes it out again.
  if (_parent) _parent->_children.push_back(this);
}

Container::~Container() {
  Dispose();
  // Frees in the order of disposal, newest first, which the vector's own destructor does not
  // promise.
  for (Instance& instance : _disposed) instance.owner.reset();
}

std::shared_ptr<Container> Container::Scope(const std::function<void(ContainerBuilder&)>& extend) {
  ContainerBuilder builder;
  builder.Parent(shared_from_this());
  if (extend) extend(builder);
  return builder.Build();
}

void Container::InjectMembers(IInjectable& object) {
  try {
    object.InjectMembers(*this);
  } catch (const std::exception& inner) {
    throw MemberInjectorException(typeid(object), inner);
  }
}

std::vector<std::string> Container::CreateAll() {
  std::vector<std::string> failures;
  for (const auto& resolver : _resolvers) {
    try {
      resolver->Resolve(*this);
    } catch (const std::exception& failure) {
      failures.emplace_back(failure.what());
    }
  }
  // Whoever failed for want of another ends with the other's own message.
  std::vector<std::string> causes;
  for (const std::string& failure : failures) {
    // The test for a shorter text keeps a message from being its own cause. If A wants B and B
    // wants an unbound X, A's text ends with the whole of B's and is dropped, while B's stays.
    const auto isCause = [&](const std::string& other) {
      return other.size() < failure.size() && failure.ends_with(other);
    };
    if (std::ranges::none_of(failures, isCause)) causes.push_back(failure);
  }
  return causes;
}

void Container::Dispose() {
  if (_isDisposed) return;
  // Set first: a nested call returns at once, and Find reports nothing here, so lookups made
  // during disposal go on to the parent.
  _isDisposed = true;
  while (!_children.empty()) _children.back()->Dispose();
  // The parent's loop over its children relies on this to come to an end.
  if (_parent) std::erase(_parent->_children, this);

  // Tested anew each round, because a service may still get a parent's transient while it is
  // disposed, and that lands on this list.
  while (!_created.empty()) {
    // Kept in the order of disposal, which is also the order of freeing.
    _disposed.push_back(std::move(_created.back()));
    _created.pop_back();
    Instance instance = _disposed.back();
    engine::Guarded([&] { instance.Dispose(); });
  }
  for (const auto& resolver : std::views::reverse(_resolvers)) {
    engine::Guarded([&] { resolver->Dispose(); });
  }
  _onCreated.UnsubscribeAll();
  HollinLogger::Log("Container " + _name + " disposed", LogLevel::Info);
}

const std::vector<Contract>* Container::Find(TypeKey contract) const {
  if (_isDisposed) return nullptr;
  const auto found = _contracts.find(contract);
  return found == _contracts.end() ? nullptr : &found->second;
}

bool Container::IsBound(TypeKey contract) const {
  return Find(contract) || (_parent && _parent->IsBound(contract));
}

// Singletons are built and owned where they are bound, transients where they are asked for.
void* Container::Resolve(const Contract& contract, Container& origin) {
  // A singleton may outlive the child that asked for it first, so it must not be built from that
  // child's services.
  const bool isSingleton = contract.resolver->GetLifetime() == Lifetime::Singleton;
  // The resolver returns the address of the concrete object; a contract that is a second base
  // class may lie at another address.
  return contract.cast(contract.resolver->Resolve(isSingleton ? *this : origin));
}

void* Container::Resolve(TypeKey contract, Lookup lookup) {
  for (Container* at = this; at; at = at->_parent.get()) {
    // The list has at least one entry, since lists come into being only when a contract is added.
    if (const auto* bound = at->Find(contract)) return at->Resolve(bound->front(), *this);
    if (lookup == Lookup::Local) break;
  }
  throw UnknownContractException(contract);
}

void Container::ForAll(TypeKey contract, Lookup lookup, const std::function<void(void*)>& action) {
  for (Container* at = this; at; at = at->_parent.get()) {
    if (const auto* bound = at->Find(contract)) {
      for (const Contract& each : *bound) action(at->Resolve(each, *this));
    }
    if (lookup == Lookup::Local) break;
  }
}

void Container::Own(Instance instance) {
  _created.push_back(instance);
  _onCreated.Raise(instance);
}

}  // namespace di
