// Helpers that can be hired, by the id of their character.
#pragma once

#include "config/character_type.h"
#include "config/currency_amount.h"
#include "config/entry_value.h"
#include "config/remote_table.h"

namespace config {

struct ExtraParamNames {
  // A key for GetExtraParam; it must match the spelling in the data exactly.
  static constexpr std::string_view HOUSES = "Houses";
};

struct ExtraParamValues {
  // Values stay as cells, so the reader of a parameter chooses between text and number.
  ArrayRef<EntryValue> entries;

  // Only declared here, because the struct is still incomplete inside its own body.
  static const ExtraParamValues Empty;

  template <class V>
  void Fields(V& v) {
    v("entries", entries);
  }
};

// Being inline, it may be defined in a header and is still one object in the program.
// GetExtraParam returns references to it, so it has to be static.
inline const ExtraParamValues ExtraParamValues::Empty;

struct HireAssistantVo {
  ECharacterType characterType{};
  CurrencyAmount price;
  std::string requiredRoomId;  // unlocking it makes the helper available
  int32_t requiredDistrictLevel = 0;
  // Keyed by parameter name, which allows new parameters without a new field.
  SerializedMap<std::string, ExtraParamValues> extraParams;

  // No entries when there is no such parameter.
  const ExtraParamValues& GetExtraParam(std::string_view name) const;

  template <class V>
  void Fields(V& v) {
    v("characterType", characterType), v("price", price), v("requiredRoomId", requiredRoomId),
        v("requiredDistrictLevel", requiredDistrictLevel), v("extraParams", extraParams);
  }
};

struct HireAssistantsVo {
  SerializedMap<std::string, HireAssistantVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

// Has no observable base, unlike the settings and locations interfaces, and so declares its own
// virtual destructor.
class IHireAssistantsBase {
 public:
  virtual ~IHireAssistantsBase() = default;
  // Null without a record.
  virtual const HireAssistantVo* TryGet(std::string_view characterId) const = 0;
  // Goes by the room alone. requiredDistrictLevel is not looked at, so callers have to compare it
  // themselves.
  virtual std::span<const std::string> GetUnlockedByRoomId(std::string_view roomId) const = 0;
};

class HireAssistantsBase final : public ARemoteBase<HireAssistantsVo, IHireAssistantsBase> {
 public:
  explicit HireAssistantsBase(const IAppConfigService& appConfig)
      : ARemoteBase("HireAssistantsData", "", appConfig) {}

  const HireAssistantVo* TryGet(std::string_view characterId) const override {
    return Data.dict.Find(characterId);
  }
  std::span<const std::string> GetUnlockedByRoomId(std::string_view roomId) const override {
    return _byRoom.Get(roomId);
  }
  // For tools that check keys.
  bool IsValid(std::string_view key) const { return TryGet(key) != nullptr; }

 private:
  void OnDataLoaded() override;

  // From room id to character ids, rebuilt by OnDataLoaded.
  TableIndex<std::string> _byRoom;
};

}  // namespace config
