// The one settings asset of a type. Without a usable one the type's defaults serve, and the log
// says which file is to blame.
#pragma once

#include <memory>

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/text.h"

namespace foundation {

template <class T>
struct ScriptableSingleton {
  // Loaded at first use.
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
    std::string problem = "it is missing or damaged";
    try {
      if (auto asset = engine::LoadSingle<T>()) return asset;
    } catch (const std::exception& exception) {
      problem = exception.what();
    }
    engine::LogError(engine::Format("[{0}] Cannot be load from resources: {0}.json: {1}",
                                    engine::TypeName<T>(), problem));
    return std::make_shared<T>();
  }
};

}  // namespace foundation
