// The player and the helpers.
#pragma once

#include "config/character_type.h"
#include "config/currency_amount.h"
#include "config/remote_table.h"

namespace config {

struct CharacterVo {
  ECharacterType characterType{};
  GlobalId attributeId;
  ArrayRef<GlobalId> weaponIds;  // given at level 1 if missing
  ArrayRef<CurrencyAmount> walletLimits;

  template <class V>
  void Fields(V& v) {
    v("characterType", characterType), v("attributeId", attributeId), v("weaponIds", weaponIds),
        v("walletLimits", walletLimits);
  }
};

struct CharactersDataVo {
  SerializedMap<ECharacterType, CharacterVo> dict;

  template <class V>
  void Fields(V& v) {
    v("dict", dict);
  }
};

class ICharactersBase {
 public:
  virtual ~ICharactersBase() = default;
  // A kind without record has no attributes, weapons or limits.
  virtual CharacterVo Get(ECharacterType type) const = 0;
};

class CharactersBase final : public ARemoteBase<CharactersDataVo, ICharactersBase> {
 public:
  explicit CharactersBase(const IAppConfigService& appConfig)
      : ARemoteBase("CharactersData", "characters_data", appConfig) {}

  CharacterVo Get(ECharacterType type) const override;
  // For tools that check keys: whether it names a kind that has a record.
  bool IsValid(std::string_view key) const;
};

}  // namespace config
