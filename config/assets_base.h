// Assets that tables name by an id: each class looks in its own folder, and remembers also what
// isn't there, so that a missing one is logged once.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/assets.h"
#include "engine/log.h"
#include "engine/template.h"
#include "engine/texture.h"
#include "foundation/ordered_map.h"

namespace presentation {
class FurnitureModel;
}

namespace config {

template <class TBase, class TAsset, class THandle = std::shared_ptr<TAsset>>
class AssetsBase {
 public:
  // An empty handle when missing.
  static const THandle& Get(std::string_view id) {
    if (const THandle* present = Cache().Find(id)) return *present;
    THandle asset = TBase::Load(std::string(TBase::ResourcePath).append(id));
    if (!asset) {
      engine::LogError(engine::Format("[{0}] No {1} with id '{2}'", engine::TypeName<TBase>(),
                                      engine::TypeName<TAsset>(), id));
    }
    return Cache().Set(std::string(id), std::move(asset));
  }
  static void Clear() { Cache().Clear(); }

 protected:
  static THandle Load(const std::string& path) { return engine::Load<TAsset>(path); }

 private:
  friend TBase;
  static foundation::OrderedMap<std::string, THandle>& Cache() {
    static foundation::OrderedMap<std::string, THandle> cache;
    return cache;
  }
};

class IconAssets : public AssetsBase<IconAssets, engine::Sprite> {
 public:
  static constexpr std::string_view ResourcePath = "Content/Icons/";
};

struct WeaponVisualData;
class WeaponVisualAssets : public AssetsBase<WeaponVisualAssets, WeaponVisualData> {
 public:
  static constexpr std::string_view ResourcePath = "Content/Weapons/";
};

// Furniture is built by templates of that name.
class FurnitureAssets : public AssetsBase<FurnitureAssets, presentation::FurnitureModel,
                                          engine::Template<presentation::FurnitureModel>> {
 public:
  static constexpr std::string_view ResourcePath = "Content/Furniture/";
  static engine::Template<presentation::FurnitureModel> Load(const std::string& name) {
    return engine::Template<presentation::FurnitureModel>(std::string_view(name));
  }
};

}  // namespace config
