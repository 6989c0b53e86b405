// The kinds of aims. Their measures come with the weapons table.
#pragma once

#include "combat/aims/aim_service.h"
#include "config/aim_params.h"

namespace config {
struct AimVo;
}

namespace combat {

class AAim : public IAim {
 public:
  void Filter(const ecs::GameEntity& aimingEntity,
              std::span<ecs::GameEntity* const> possibleTargets,
              std::vector<TargetInfo>& targetInfos) final;

 protected:
  AAim(ecs::GameContext& game, const config::AimVo& aimVo, float distance);

  // Fills in all but whose place it is; false when it is outside. The offset is from the centre.
  virtual bool Measure(engine::Vector3 forward, engine::Vector3 offset, TargetInfo& info) const = 0;

 private:
  ecs::GameContext& _game;
  size_t _maxTargets;  // 0: as many as there are
  float _distance;
};

// A sphere that runs outward from its centre.
class FrontRadiusAim final : public AAim {
 public:
  FrontRadiusAim(ecs::GameContext& game, const config::AimVo& aimVo);

 private:
  FrontRadiusAim(ecs::GameContext& game, const config::AimVo& aimVo,
                 const config::FrontRadiusParams& params)
      : AAim(game, aimVo, params.distance), _params(params) {}
  bool Measure(engine::Vector3 forward, engine::Vector3 offset, TargetInfo& info) const override;

  config::FrontRadiusParams _params;
};

// A slice of the ground, whatever the height.
class ASectorRadiusAim : public AAim {
 protected:
  ASectorRadiusAim(ecs::GameContext& game, const config::AimVo& aimVo);

  const config::SectorRadiusParams& Params() const { return _params; }
  // The angle is positive to the left.
  virtual float Percentage(float distance, float angle) const = 0;

 private:
  ASectorRadiusAim(ecs::GameContext& game, const config::AimVo& aimVo,
                   const config::SectorRadiusParams& params)
      : AAim(game, aimVo, params.distance), _params(params) {}
  bool Measure(engine::Vector3 forward, engine::Vector3 offset, TargetInfo& info) const final;

  config::SectorRadiusParams _params;
};

// Runs outward.
class FrontSectorRadiusAim final : public ASectorRadiusAim {
 public:
  FrontSectorRadiusAim(ecs::GameContext& game, const config::AimVo& aimVo)
      : ASectorRadiusAim(game, aimVo) {}

 private:
  float Percentage(float distance, float angle) const override;
};

// Runs from right to left, as a hand wipes.
class LeftSectorRadiusAim final : public ASectorRadiusAim {
 public:
  LeftSectorRadiusAim(ecs::GameContext& game, const config::AimVo& aimVo)
      : ASectorRadiusAim(game, aimVo) {}

 private:
  float Percentage(float distance, float angle) const override;
};

}  // namespace combat
