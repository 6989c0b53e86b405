// How a class says under which contracts containers know it. One line in its .cpp, or in one file
// for all small classes of a folder:
//
//   BOUND_AS(WalletService, IWalletService)
//   BOUND_AS(HudWindow)                      under its own name
//   BOUND_VIEW(JPadView)                     made from the template of its class when first asked
//   for
//
// When it is created, and in which order systems act, stands in the lists of shell/composition/.
#pragma once

#include "runtime/di/container_builder.h"
#include "runtime/di/scene_injection.h"

#define BOUND_AS(Class, ...)                                  \
  void Bind(::di::ContainerBuilder& builder, Class*) {        \
    builder.AddSingleton<Class __VA_OPT__(, ) __VA_ARGS__>(); \
  }

#define BOUND_VIEW(Class, ...)                                                               \
  void Bind(::di::ContainerBuilder& builder, Class*) {                                       \
    builder.AddSingleton<Class __VA_OPT__(, ) __VA_ARGS__>(&::di::InstantiateViewOf<Class>); \
  }
