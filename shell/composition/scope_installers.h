// Bind what the lists beside this file name, in their order.
#pragma once

namespace di {
class ContainerBuilder;
}

namespace shell {

struct ProjectScopeInstaller {
  static void Install(di::ContainerBuilder& builder, bool isDebug);
};
struct SplashScopeInstaller {
  static void Install(di::ContainerBuilder& builder, bool isDebug);
};
struct GameScopeInstaller {
  static void Install(di::ContainerBuilder& builder, bool isDebug);
};

}  // namespace shell
