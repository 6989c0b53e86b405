#include "runtime/di/container_builder.h"

namespace di {

// Announces the container before it makes the INonLazy services; if one fails, everything bound
// here is tried, so that the exception can tell more than the first cause.
std::shared_ptr<Container> ContainerBuilder::Build() {
  std::shared_ptr<Container> container(new Container(_name, _parent, _resolvers, _contracts));
  _onContainerBuilt.Raise(*container);
  try {
    (void)container->All<INonLazy>();
  } catch (const std::exception& first) {
    std::vector<std::string> failures = container->CreateAll();
    // Empty when, for example, a parent's service failed.
    if (failures.empty()) failures.emplace_back(first.what());
    throw ContainerException(_name, failures);
  }
  return container;
}

}  // namespace di
