#pragma once

#include "engine/particle_effect.h"
#include "ui/framework/ui_controller.h"

namespace ui {

// A burst of coins where money was won.
class ParticleUiView final : public UiView {
 public:
  engine::Ref<engine::ParticleEffect> moneyParticle;
};

class ParticleUiController final : public UiController<ParticleUiView> {};

}  // namespace ui
