// Tells when the publisher's services are ready; the remote configuration is there then.
#pragma once

#include "engine/events.h"
#include "runtime/di/services.h"

namespace services {

class IRemoteConfigService {
 public:
  virtual ~IRemoteConfigService() = default;
  // Calls back once: when they get ready, or at once.
  virtual engine::Subscription OnInitialized(std::function<void()> callback) = 0;
  virtual bool IsInitialized() const = 0;
};

class RemoteConfigService final : public IRemoteConfigService,
                                  public di::IInitializable,
                                  public di::IDisposable {
 public:
  engine::Subscription OnInitialized(std::function<void()> callback) override;
  bool IsInitialized() const override;

  void Initialize() override;
  void Dispose() override { _initUpdaterCheck.Dispose(); }

 private:
  void UpdateCheckInit();

  engine::Signal<> _onInitialized;
  engine::Subscription _initUpdaterCheck;
};

}  // namespace services
