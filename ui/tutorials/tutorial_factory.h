/*
 * Declares the factory that makes tutorials by id; it keeps a reference to the container, which
 * must outlive it.
 */
#pragma once

#include "progression/tutorials/tutorial.h"

namespace di {
class Container;
}

namespace ui {

class TutorialFactory final : public progression::ITutorialFactory {
 public:
  explicit TutorialFactory(di::Container& container) : _container(container) {}
  std::unique_ptr<progression::ITutorial> Create(config::ETutorialId id) override;

 private:
  di::Container& _container;
};

}  // namespace ui
