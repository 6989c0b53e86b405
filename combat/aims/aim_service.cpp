/*
 * Turns an aim id into an object that can filter targets, building it on the first request and
 * handing out the same one afterwards. The id leads to a configured record, whose type picks the
 * class to build. An unknown id, a type without a class or malformed parameters end in a stub that
 * adds no targets, so callers get a usable aim in these cases too.
 */
#include "combat/aims/aim_service.h"

#include "combat/aims/aims.h"
#include "config/aim_type.h"
#include "config/weapons_base.h"
#include "engine/json.h"
#include "engine/log.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"

namespace combat {
namespace {

struct StubAim final : IAim {
  void Filter(const ecs::GameEntity&, std::span<ecs::GameEntity* const>,
              std::vector<TargetInfo>&) override {}
};

}  // namespace

ecs::GameEntity* TargetInfo::GetEntity() const {
  // Looked up anew on each call, so a stored result holds no pointer to an entity that has since
  // gone.
  return Game ? GetEntityWithUid(*Game, Uid) : nullptr;
}

IAim& AimService::Get(foundation::GlobalId id) {
  if (const auto* present = _aimById.Find(id)) return **present;
  // Stubs are kept as well, so a faulty record is logged on its first use and not on every shot.
  return *_aimById.Set(id, Create(id));
}

std::unique_ptr<IAim> AimService::Create(foundation::GlobalId id) const {
  const config::AimVo* aimVo = _weaponsBase.TryGetAim(id);
  if (!aimVo) return std::make_unique<StubAim>();
  // The constructors parse the record's JSON, so wrong parameters surface here as exceptions.
  try {
    switch (aimVo->type) {
      case config::EAimType::LeftSectorRadius:
        return std::make_unique<LeftSectorRadiusAim>(_game, *aimVo);
      case config::EAimType::FrontSectorRadius:
        return std::make_unique<FrontSectorRadiusAim>(_game, *aimVo);
      case config::EAimType::FrontRadius:
        return std::make_unique<FrontRadiusAim>(_game, *aimVo);
      case config::EAimType::None:
        break;
    }
    engine::LogError(engine::Format("[{0}] No aim factory for type '{1}'. Return stub.",
                                    "AimService", aimVo->type));
  } catch (const engine::JsonException& problem) {
    engine::LogError(engine::Format("[{0}] Wrong parameters of aim '{1}': {2}", "AimService", id,
                                    problem.what()));
  }
  return std::make_unique<StubAim>();
}

BOUND_AS(AimService, IAimService)

}  // namespace combat
