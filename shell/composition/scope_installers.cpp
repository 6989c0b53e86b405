#include "shell/composition/scope_installers.h"

// The lists are read twice: first to declare what each class defines in its own .cpp, so that
// nothing here depends on their headers, then to call it.
#define BIND(space, Class)                            \
  namespace space {                                   \
  class Class;                                        \
  void Bind(::di::ContainerBuilder& builder, Class*); \
  }
#define BIND_DEBUG(space, Class) BIND(space, Class)
#include "shell/composition/game_high.inc"
#include "shell/composition/game_low.inc"
#include "shell/composition/game_normal.inc"
#include "shell/composition/game_services.inc"
#include "shell/composition/game_urgent.inc"
#include "shell/composition/project.inc"
#include "shell/composition/splash.inc"
#undef BIND
#undef BIND_DEBUG

#define BIND(space, Class) ::space::Bind(builder, static_cast<::space::Class*>(nullptr));
#ifdef NDEBUG
// Release builds don't even hold the cheats: what nothing names is not linked.
#define BIND_DEBUG(space, Class)
#else
#define BIND_DEBUG(space, Class) \
  if (isDebug) BIND(space, Class)
#endif

namespace shell {

// clang-format off
void ProjectScopeInstaller::Install(di::ContainerBuilder& builder, [[maybe_unused]] bool isDebug) {
#include "shell/composition/project.inc"
}

void SplashScopeInstaller::Install(di::ContainerBuilder& builder, [[maybe_unused]] bool isDebug) {
#include "shell/composition/splash.inc"
}

void GameScopeInstaller::Install(di::ContainerBuilder& builder, [[maybe_unused]] bool isDebug) {
#include "shell/composition/game_urgent.inc"
#include "shell/composition/game_high.inc"
#include "shell/composition/game_normal.inc"
#include "shell/composition/game_low.inc"
#include "shell/composition/game_services.inc"
}
// clang-format on

}  // namespace shell
