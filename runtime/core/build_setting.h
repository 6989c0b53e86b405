/*
 * Names the build types and stores, and offers the current pair through an interface. Its one
 * implementation here takes the build type from NDEBUG and starts with Editor as the store.
 */
#pragma once

#include <cstdint>

#include "engine/enum_names.h"

namespace core {

enum class EBuildType : uint8_t { Debug = 0, Release = 1 };
ENUM_NAMES(EBuildType, Debug, Release)

enum class EStoreType : int32_t {
  // Each store is a bit of its own, so as integers several fit in one mask: GooglePlay and Amazon
  // give 2 + 8 = 10.
  Editor = 1,
  GooglePlay = 2,
  AppStore = 4,
  Amazon = 8,
  Huawei = 16,
  Samsung = 32,
};
ENUM_NAMES(EStoreType, Editor, GooglePlay, AppStore, Amazon, Huawei, Samsung)

// For whom this program was built.
class IBuildSetting {
 public:
  virtual ~IBuildSetting() = default;
  virtual EBuildType BuildType() const = 0;
  virtual EStoreType StoreType() const = 0;
};

// As this program was compiled.
struct BuildSetting final : IBuildSetting {
#ifdef NDEBUG
  EBuildType buildType = EBuildType::Release;
#else
  EBuildType buildType = EBuildType::Debug;
#endif
  // Independent of NDEBUG, and a plain field that an owner of the struct can change.
  EStoreType storeType = EStoreType::Editor;

  EBuildType BuildType() const override {
    return buildType;
  }
  EStoreType StoreType() const override {
    return storeType;
  }
};

}  // namespace core
