// What the player is told about tools and hits. The HUD and the panels implement these.
#pragma once

#include <memory>

#include "engine/math.h"
#include "foundation/global_id.h"
#include "runtime/core/uid.h"

namespace engine {
struct Sprite;
}

namespace combat {

// A tool and its fuel.
class IWeaponPanel {
 public:
  virtual ~IWeaponPanel() = default;
  // The tool it is set up for.
  virtual foundation::GlobalId WeaponId() const = 0;
  // Opens it if need be.
  virtual void ShowLevel(int level) = 0;
  virtual void Close() = 0;
};

// Tells at a target that it needs a better tool.
class IIgnoreDamageView {
 public:
  virtual ~IIgnoreDamageView() = default;
  virtual void ShowIgnoreDamage(const std::shared_ptr<engine::Sprite>& weaponIcon, int level,
                                engine::Vector3 worldPosition) = 0;
};

// Tells at a character what it lacks.
class INotEnoughCurrencyView {
 public:
  virtual ~INotEnoughCurrencyView() = default;
  virtual void OpenNotEnoughCurrency(core::Uid ownerUid, foundation::GlobalId currencyId) = 0;
};

}  // namespace combat
