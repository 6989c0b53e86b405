#pragma once

#include <typeinfo>

namespace ecs {

// Throws for a class that is no component of the game context.
int FindGameComponent(const std::type_info& type);

// The index of a component of the game context, for code that knows only its class.
template <class TComponent>
struct GameLookup {
  static int Index() {
    static const int index = FindGameComponent(typeid(TComponent));
    return index;
  }
};

}  // namespace ecs
