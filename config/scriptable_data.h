// Settings assets that are known by a text id.
#pragma once

#include <string>
#include <string_view>

#include "engine/assets.h"
#include "foundation/serialized_map.h"

namespace config {

struct ScriptableData : engine::SettingsAsset {
  std::string _id;

  // The file's name unless the asset says otherwise.
  const std::string& Id() const { return _id.empty() ? assetName : _id; }
  const std::string& ToString() const { return Id(); }
  friend bool operator==(const ScriptableData& a, const ScriptableData& b) {
    return a.Id() == b.Id();
  }
};

// A catalogue of such assets.
template <class T>
struct ScriptableDataBase {
  foundation::SerializedMap<std::string, engine::AssetRef<T>> dictionary;

  // Throws std::out_of_range for an unknown id.
  const std::shared_ptr<T>& Get(std::string_view id) const { return dictionary.At(id).Get(); }

  template <class V>
  void Fields(V& v) {
    v("dictionary", dictionary);
  }
};

}  // namespace config
