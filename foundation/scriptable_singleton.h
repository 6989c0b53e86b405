// The one settings asset of a type.
#pragma once

#include <exception>
#include <memory>
#include <stdexcept>

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/text.h"

namespace foundation {

template <class T>
struct ScriptableSingleton {
  // Loaded at first use. Throws, each time again, while there isn't exactly one.
  static std::shared_ptr<T> Instance() {
    if (!engine::Application::Exists()) return Load();
    std::shared_ptr<T>& instance = engine::Application::Current().Module<Loaded>().instance;
    if (!instance) instance = Load();
    return instance;
  }

 private:
  struct Loaded {
    std::shared_ptr<T> instance;
  };

  static std::shared_ptr<T> Load() {
    std::shared_ptr<T> asset;
    try {
      asset = engine::LoadSingle<T>();
    } catch (...) {
      Fail();
    }
    if (!asset) Fail();
    return asset;
  }

  [[noreturn]] static void Fail() {
    std::throw_with_nested(std::runtime_error(
        engine::Format("[{0}] Cannot be load from resources", engine::TypeName<T>())));
  }
};

}  // namespace foundation
