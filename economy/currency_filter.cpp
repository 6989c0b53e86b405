/*
 * Decides whether a currency passes a filter. IsListed looks it up by id or by traits, and Match
 * turns that answer round for Exclude. With an empty list, Include therefore lets nothing through
 * and Exclude everything.
 */
#include "economy/currency_filter.h"

#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "foundation/flags.h"

namespace economy {
namespace {

struct CurrencyFilterEmpty final : ICurrencyFilter {
  bool Match(GlobalId) const override { return false; }
};

template <class TEnum>
[[noreturn]] void ThrowUnknown(std::string_view field, TEnum value) {
  // The cast makes the message show the raw number, since an unknown value has no name.
  throw std::out_of_range(
      engine::Format("[CurrencyFilter] Unknown {0}: {1}", field, static_cast<int>(value)));
}

}  // namespace

const std::shared_ptr<const ICurrencyFilter>& ICurrencyFilter::Empty() {
  static const std::shared_ptr<const ICurrencyFilter> empty =
      std::make_shared<CurrencyFilterEmpty>();
  return empty;
}

bool CurrencyFilter::Match(GlobalId currencyId) const {
  switch (equality) {
    case EFilterEqualityType::Include:
      return IsListed(currencyId);
    case EFilterEqualityType::Exclude:
      return !IsListed(currencyId);
  }
  // Both known values return above, so only a number outside the enum gets here.
  ThrowUnknown("equality", equality);
}

bool CurrencyFilter::IsListed(GlobalId currencyId) const {
  switch (type) {
    case EFilterType::List:
      return std::ranges::find(filter, currencyId) != filter.end();
    case EFilterType::Traits: {
      const auto& data = config::CurrencyAssets::Get(currencyId);
      // A currency without data counts as not listed: Include rejects it, Exclude accepts it.
      return data && foundation::Has(data->Vo.currencyTrait, traits);
    }
  }
  ThrowUnknown("type", type);
}

}  // namespace economy
