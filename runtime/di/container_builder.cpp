#include "runtime/di/container_builder.h"

namespace di {

std::shared_ptr<Container> ContainerBuilder::Build() {
  std::shared_ptr<Container> container(new Container(_name, _parent, _resolvers, _contracts));
  _onContainerBuilt.Raise(*container);
  (void)container->All<INonLazy>();
  return container;
}

}  // namespace di
