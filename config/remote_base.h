// What all design tables share: each is one record, read once per run from the remote
// configuration or, without a usable text there, from the packaged file in
// assets/RemoteConfigs/.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "config/app_config_service.h"
#include "engine/events.h"
#include "engine/json.h"
#include "foundation/global_id.h"
#include "foundation/ordered_map.h"
#include "foundation/serialized_map.h"

namespace config {

class IRemoteBase {
 public:
  virtual ~IRemoteBase() = default;
  // Loads the table; later calls do nothing.
  virtual void Initialize() = 0;
  // Whether the data at hand lacks records that couldn't be read. What players have of them must
  // then not be taken for gone.
  virtual bool HasLostRows() const = 0;
};

class IRemoteBaseObservable {
 public:
  virtual ~IRemoteBaseObservable() = default;
  // Calls back once: when the table has loaded, which may be now.
  virtual engine::Subscription OnLoaded(std::function<void()> callback) = 0;
};

class RemoteBase : public IRemoteBase, public virtual IRemoteBaseObservable {
 public:
  void Initialize() final;
  bool HasLostRows() const final { return _hasLostRows; }
  engine::Subscription OnLoaded(std::function<void()> callback) final;

  const std::string& ResourceName() const { return _resourceName; }
  bool IsLoaded() const { return _loaded.HasValue(); }
  // Whether the data at hand came from the remote configuration.
  bool IsRemote() const { return _isRemote; }
  // For remote data that turned out not to fit the other tables.
  void UsePackaged();

  // The record as it stands in the remote configuration, and the readable form that the packaged
  // files have (design_text.h).
  virtual engine::Json ToRemoteJson() const = 0;
  virtual engine::Json ToDesignJson() const = 0;
  // Replace the data; throw JsonException and change nothing when the text doesn't fit. What a
  // remote text leaves out stays as it was.
  virtual void ReadRemoteJson(const engine::Json& json) = 0;
  virtual void ReadDesignJson(const engine::Json& json) = 0;

 protected:
  // Without a remote key the table is always the packaged one.
  RemoteBase(std::string_view resourceName, std::string_view remoteKey,
             const IAppConfigService& appConfig);
  // Builds what lookups need; may run again with other data.
  virtual void OnDataLoaded() {}

 private:
  bool TryLoadRemote();
  void LoadPackaged();

  std::string _resourceName;
  std::string _remoteKey;
  const IAppConfigService& _appConfigService;
  engine::Property<bool> _loaded;
  bool _isRemote = false;
  bool _hasLostRows = false;
};

}  // namespace config
