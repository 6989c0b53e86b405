// What a buff shows: an icon in the HUD, effects on its holder.
#pragma once

#include "config/buff_type.h"
#include "config/scriptable_data.h"
#include "config/vfx_container_point.h"
#include "engine/texture.h"
#include "foundation/array_ref.h"

namespace config {

struct BuffUiSettings {
  engine::AssetRef<engine::Sprite> icon;

  template <class V>
  void Fields(V& v) {
    v("icon", icon);
  }
};

struct BuffVfxInfo {
  std::string name;
  EVfxContainerPoint container{};
  bool alignWithParent = false;  // takes the container's rotation

  template <class V>
  void Fields(V& v) {
    v("name", name);
    v("container", container);
    v("alignWithParent", alignWithParent);
  }
};

struct BuffVisualData : ScriptableData {
  EBuffType type{};
  bool showUiIcon = false;
  BuffUiSettings iconSettings;
  foundation::ArrayRef<BuffVfxInfo> vfxInfos;

  template <class V>
  void Fields(V& v) {
    v("_id", _id);
    v("type", type);
    v("showUiIcon", showUiIcon);
    v("iconSettings", iconSettings);
    v("vfxInfos", vfxInfos);
  }
};

}  // namespace config
