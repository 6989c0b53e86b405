// What the game plays by name.
#pragma once

#include <string_view>

namespace media {

// Names for the layers and sounds that code asks for. They are compared with the asset names of
// what was loaded, so renaming an asset means changing its constant too; a name that isn't found
// plays nothing and reports no error.
struct AudioLayers {
  static constexpr std::string_view MUSIC = "Music";
  static constexpr std::string_view SFX = "Sfx";
};

struct AudioNames {
  static constexpr std::string_view CLAIM_BUTTON = "ClaimButton";
  static constexpr std::string_view CLICK_BUTTON = "ClickButton";
  static constexpr std::string_view RENOVATION_COMPLETE = "RenovationComplete";
  static constexpr std::string_view MAIN_LOOP = "MainLoop";
  static constexpr std::string_view MISSION_COMPLETE = "MissionComplete";
  static constexpr std::string_view PLAYER_LEVEL_UP = "PlayerLevelUp";
  static constexpr std::string_view POP_UP_CLOSE = "PopUpClose";
  static constexpr std::string_view POP_UP_OPEN = "PopUpOpen";
};

}  // namespace media
