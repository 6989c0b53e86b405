// Which currencies belong somewhere: what a pay zone takes, what a stack shows.
#pragma once

#include "config/assets_base.h"
#include "config/currency_trait.h"
#include "foundation/global_id.h"

namespace economy {

using foundation::GlobalId;

class ICurrencyFilter {
 public:
  virtual ~ICurrencyFilter() = default;
  virtual bool Match(GlobalId currencyId) const = 0;

  // Matches nothing.
  static const std::shared_ptr<const ICurrencyFilter>& Empty();
};

enum class EFilterType : uint8_t { List = 0, Traits = 1 };
enum class EFilterEqualityType : uint8_t { Include = 0, Exclude = 1 };

// An asset of the designers.
class CurrencyFilter final : public ICurrencyFilter {
 public:
  EFilterType type = EFilterType::List;
  EFilterEqualityType equality = EFilterEqualityType::Include;
  std::vector<GlobalId> filter;
  config::ECurrencyTrait traits{};

  // Throws std::out_of_range when the asset holds an unknown type.
  bool Match(GlobalId currencyId) const override;

  template <class V>
  void Fields(V& v) {
    v("type", type), v("equality", equality), v("filter", filter), v("traits", traits);
  }

 private:
  bool IsListed(GlobalId currencyId) const;
};

class SingleCurrencyFilter final : public ICurrencyFilter {
 public:
  explicit SingleCurrencyFilter(GlobalId globalId) : _globalId(globalId) {}
  bool Match(GlobalId currencyId) const override { return currencyId == _globalId; }

 private:
  GlobalId _globalId;
};

class CurrencyFilterAssets : public config::AssetsBase<CurrencyFilterAssets, CurrencyFilter> {
 public:
  static constexpr std::string_view ResourcePath = "Configs/Currencies/Filter/";
};

}  // namespace economy
