/*
 * Finds the record of a kind of character, and checks keys given as text.
 */
#include "config/characters_base.h"

#include "config/remote_table_code.h"

namespace config {

template class ARemoteBase<CharactersDataVo, ICharactersBase>;

CharacterVo CharactersBase::Get(ECharacterType type) const {
  const CharacterVo* character = Data.dict.Find(type);
  // Only the type is set in the substitute, so callers needn't test for a missing record.
  return character ? *character : CharacterVo{.characterType = type};
}

bool CharactersBase::IsValid(std::string_view key) const {
  const auto type = engine::ParseEnum<ECharacterType>(key);
  return type && Data.dict.Find(*type);
}

}  // namespace config
