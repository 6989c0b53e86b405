// What happens to a floor or wall after the player has begun with it: its dirty parts are cleaned,
// its price is paid, its new parts are installed.
#pragma once

#include <memory>
#include <vector>

#include "config/currency_amount.h"
#include "runtime/core/game_entity_stage.h"
#include "world/constructions/construction_view.h"

namespace config {
struct ConstructionVo;
class IConstructionsBase;
}  // namespace config
namespace ecs {
class GameContext;
}
namespace services {
class IAdsService;
}

namespace world {

// Gives about `dropMax` of these parts, evenly spread, something to drop when they are done. The
// progress has been made, and paid out, before.
void AddDropCurrencyOnDead(const std::vector<ecs::GameEntity*>& parts,
                           const config::CurrencyAmount& currency, int dropMax, float progress);

class IConstructionStageProcessorFactory {
 public:
  virtual ~IConstructionStageProcessorFactory() = default;
  // Begins with the stage that the entity has reached.
  virtual std::shared_ptr<core::StagesProcessor> Create(ecs::GameEntity& construction) = 0;
};

class ConstructionStageProcessorFactory final : public IConstructionStageProcessorFactory {
 public:
  ConstructionStageProcessorFactory(ecs::GameContext& game,
                                    const config::IConstructionsBase& constructionsBase,
                                    services::IAdsService& adsService)
      : _game(game), _constructionsBase(constructionsBase), _adsService(adsService) {}
  std::shared_ptr<core::StagesProcessor> Create(ecs::GameEntity& construction) override;

 private:
  ecs::GameContext& _game;
  const config::IConstructionsBase& _constructionsBase;
  services::IAdsService& _adsService;
};

// Tools complete the parts. When most are done, the rest is by itself.
class AConstructionPartsStage : public core::AGameEntityStage {
 public:
  AConstructionPartsStage(ecs::GameEntity& construction, ecs::GameContext& game,
                          const config::ConstructionVo& settings, services::IAdsService& adsService)
      : AGameEntityStage(construction), _settings(settings), _adsService(adsService), _game(game) {}

  struct Drop {
    int max;
    config::CurrencyAmount currency;
  };
  void Begin(IConstructionView::Parts parts, const Drop& drop, foundation::GlobalId weaponId,
             float progress);
  // The delays are those after the last part, and after the rest that was done by itself.
  void UpdateParts(float delay, float autoCompleteDelay);
  void CloseEquipZones();
  // Of the view in the level.
  IConstructionView& View() const;

  const config::ConstructionVo& _settings;
  services::IAdsService& _adsService;
  IConstructionView::Parts _parts;

 private:
  ecs::GameContext& _game;
};

class CleanConstructionStage final : public AConstructionPartsStage {
 public:
  using AConstructionPartsStage::AConstructionPartsStage;

 protected:
  void Initialize(float progress) override;
  void OnExecute() override { UpdateParts(0, 1); }
  void OnExit() override;
};

class WaitUnlockCompleteConstructionStage final : public core::AGameEntityStage {
 public:
  using AGameEntityStage::AGameEntityStage;

 protected:
  void Initialize(float) override {}
  void OnExecute() override;
};

class CompleteConstructionStage final : public AConstructionPartsStage {
 public:
  using AConstructionPartsStage::AConstructionPartsStage;

 protected:
  void Initialize(float progress) override;
  void OnExecute() override;
  void OnComplete() override { View().OnLastPart(Pause); }
  void OnExit() override;

 private:
  static constexpr float Pause = 2;  // to look at it
};

}  // namespace world
