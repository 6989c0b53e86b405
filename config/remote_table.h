// The frame of every table: its record, its lookups, and the ids it finds by something else.
#pragma once

#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "config/remote_base.h"
#include "foundation/array_ref.h"
#include "foundation/global_id.h"
#include "foundation/ordered_map.h"
#include "foundation/serialized_map.h"

namespace config {

using foundation::ArrayRef;
using foundation::GlobalId;
using foundation::SerializedMap;

std::string NameOfId(GlobalId id);  // design_text.h is heavy

// A table that finds its records by id.
template <class TVo>
class ILookup {
 public:
  virtual ~ILookup() = default;
  // Null without a record.
  virtual const TVo* TryGet(GlobalId id) const = 0;
  // Throws std::out_of_range without a record: for ids of configured things.
  const TVo& Get(GlobalId id) const {
    if (const TVo* record = TryGet(id)) return *record;
    throw std::out_of_range(
        engine::Format("No {0} with id {1}", engine::TypeName<TVo>(), NameOfId(id)));
  }
  bool Has(GlobalId id) const { return TryGet(id) != nullptr; }
};

// The class of a table. Its .cpp includes remote_table_code.h and instantiates this base.
template <class TData, class TInterface>
class ARemoteBase : public RemoteBase, public TInterface {
 public:
  TData Data;

  engine::Json ToRemoteJson() const final;
  engine::Json ToDesignJson() const final;
  void ReadRemoteJson(const engine::Json& json) final;
  void ReadDesignJson(const engine::Json& json) final;

 protected:
  using RemoteBase::RemoteBase;
};

// Ids by something that several records share, in the order of the table.
template <class TId,
          class TKey = std::conditional_t<std::is_same_v<TId, std::string>, TId, GlobalId>>
class TableIndex {
 public:
  void Clear() { _ids.Clear(); }
  void Add(const TKey& key, const TId& id) { _ids.GetOrAdd(key).push_back(id); }
  std::span<const TId> Get(foundation::detail::LookupKey<TKey> key) const {
    const std::vector<TId>* ids = _ids.Find(key);
    return ids ? std::span<const TId>(*ids) : std::span<const TId>();
  }

 private:
  foundation::OrderedMap<TKey, std::vector<TId>> _ids;
};

}  // namespace config
