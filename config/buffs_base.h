// Effects that change what things and characters can do, for a time or for good.
#pragma once

#include <any>
#include <memory>

#include "config/buff_type.h"
#include "config/remote_table.h"

namespace config {

struct BuffVisualData;

// How much of an attribute a buff adds or takes: 0.25 is a quarter.
struct BuffVariables {
  float damagePercent = 0;  // of IncreaseDamage
  float percents = 0;       // of all others

  float ShareOf(EBuffType type) const {
    return type == EBuffType::IncreaseDamage ? damagePercent : percents;
  }
  static const char* NameOfShare(EBuffType type) {
    return type == EBuffType::IncreaseDamage ? "damagePercent" : "percents";
  }

  template <class V>
  void Fields(V& v) {
    v("damagePercent", damagePercent);
    v("percents", percents);
  }
};

// Everything that has a buff shares its record.
struct BuffVo {
  EBuffType type{};
  bool isUnique = false;  // not applied twice to one target
  float durationS = 0;    // 0: for good
  std::string variables;  // JSON of the record that this type of buff reads

  // The variables as T, read once. Always asked for with the one T of the buff's type. Wrong text
  // is logged and gives the defaults.
  template <class T>
  T GetVariables() const {
    if (!_read.has_value()) {
      _read = T{};
      ReadVariables([this](const engine::Json& json) { _read = engine::FromJson<T>(json); });
    }
    return std::any_cast<T>(_read);
  }

  template <class V>
  void Fields(V& v) {
    v("type", type);
    v("isUnique", isUnique);
    v("durationS", durationS);
    v("variables", variables);
  }

 private:
  void ReadVariables(const std::function<void(const engine::Json&)>& read) const;

  mutable std::any _read;
};

struct BuffDataVo {
  SerializedMap<GlobalId, std::shared_ptr<BuffVo>> buffs;

  template <class V>
  void Fields(V& v) {
    v("buffs", buffs);
  }
};

class IBuffsBase {
 public:
  virtual ~IBuffsBase() = default;
  // Null without a record.
  virtual std::shared_ptr<const BuffVo> Get(GlobalId buffId) const = 0;
  // No buff has any yet.
  virtual std::shared_ptr<const BuffVisualData> GetVisual(GlobalId buffId) const = 0;
};

class BuffsBase final : public ARemoteBase<BuffDataVo, IBuffsBase> {
 public:
  explicit BuffsBase(const IAppConfigService& appConfig)
      : ARemoteBase("BuffsData", "buffs_data", appConfig) {}

  std::shared_ptr<const BuffVo> Get(GlobalId buffId) const override;
  std::shared_ptr<const BuffVisualData> GetVisual(GlobalId) const override { return nullptr; }
};

}  // namespace config
