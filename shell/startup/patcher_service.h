// Corrections of the progress that older versions of the application saved. Orders that designers
// can give without code are migrations, see persistence/states/general_migrations.h.
#pragma once

#include <memory>
#include <vector>

#include "persistence/dao/version.h"
#include "persistence/states/general_state.h"

namespace shell {

class IPatch {
 public:
  virtual ~IPatch() = default;
  // The version is the one that ran last.
  virtual bool IsApplicable(const persistence::GeneralState& generalState,
                            const persistence::Version& version) const = 0;
  virtual void Apply(persistence::GeneralState& generalState) = 0;
};

class IPatcherService {
 public:
  virtual ~IPatcherService() = default;
  virtual void Patch(persistence::GeneralState& generalState) = 0;
};

class PatcherService final : public IPatcherService {
 public:
  explicit PatcherService(std::vector<std::unique_ptr<IPatch>> patches)
      : _patches(std::move(patches)) {}

  void Patch(persistence::GeneralState& generalState) override {
    if (generalState.AppVersion().empty()) return;  // nothing older ran
    const auto version = persistence::Version::Parse(generalState.AppVersion());
    for (const auto& patch : _patches) {
      if (patch->IsApplicable(generalState, version)) patch->Apply(generalState);
    }
  }

 private:
  std::vector<std::unique_ptr<IPatch>> _patches;
};

}  // namespace shell
