// The level must hold what the design tables speak of.
#include <gmock/gmock.h>

#include "engine/assets.h"
#include "engine/json.h"
#include "engine/text.h"

namespace {

std::string IdOf(const engine::Json& entry) {
  const engine::Json* id = entry.Find("id");
  return id ? id->AsText() : "";
}

TEST(YardLevel, HoldsWhatTheTablesSpeakOf) {
  const auto level = engine::Load<engine::Json>("Levels/Yard");
  const auto ids = engine::Load<engine::Json>("RemoteConfigs/Ids");
  ASSERT_TRUE(level && ids);
  std::vector<std::string> placed;
  for (const engine::Json& entry : (*level)["objects"].Items()) placed.push_back(IdOf(entry));

  std::vector<std::string> expected;
  for (const char* kind : {"constructions", "blockages", "generators", "factories", "stations",
                           "weaponUpgrades", "weaponLoot", "repairables", "decorSlots",
                           "converters"}) {
    for (const auto& [name, number] : (*ids)[kind].Members()) expected.push_back(name);
  }
  const struct {
    const char* name;
    int count;
  } garbage[] = {{"leaves", 8},       {"crate", 8}, {"rubble", 8},
                 {"gardenCrate", 10}, {"scrap", 6}, {"concrete", 5}};
  for (const auto& [name, count] : garbage) {
    for (int i = 1; i <= count; ++i) expected.push_back(engine::Format("{0}{1}", name, i));
  }
  for (const std::string& id : expected) EXPECT_EQ(std::ranges::count(placed, id), 1) << id;
}

}  // namespace
