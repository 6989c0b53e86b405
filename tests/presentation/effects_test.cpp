// Services that show effects.
#include <gmock/gmock.h>

#include "config/vfx_base.h"
#include "engine/application.h"
#include "engine/camera.h"
#include "engine/log.h"
#include "engine/ui/canvas.h"
#include "foundation/camera_holder.h"
#include "media/effects/vfx_object.h"
#include "presentation/effects/ui_indicator_service.h"
#include "presentation/effects/ui_service.h"
#include "presentation/effects/vfx_service.h"
#include "ui/fx/particle_ui_view.h"
#include "ui/fx/ui_fx_view.h"

namespace presentation {
namespace {

using engine::Vector3;

// Builds small scenes by hand and checks three services that show effects: one plays an effect
// looked up by name, one turns a thing of the world into a place on the canvas, and one switches
// objects on and off by name. Templates and bound callbacks take the place of real assets, so a
// test can count what was played. The log is captured from the start of a test, and an error count
// covers all that happened up to then.
struct EffectsTest : testing::Test {
  engine::LogCapture log;
  engine::Application app;
};

TEST_F(EffectsTest, PlaysByName) {
  int played = 0;
  engine::RegisterTemplate("Sparks", [&played]() -> media::VfxObject& {
    auto& sparks = engine::NewObject("Sparks").AddComponent<media::VfxObject>();
    sparks.play.Bind([&played] { ++played; });
    return sparks;
  });
  config::VfxBase base;
  // Both entries bear one name and the first has no template, so the request has to get past it to
  // the second, succeed and play once.
  base.array = {{"Sparks", {}}, {"Sparks", engine::Template<>("Sparks")}};
  VfxService service(base);
  EXPECT_TRUE(service.CreateVfx("Sparks"));
  EXPECT_EQ(played, 1);
  // Names are matched by case. The count of errors below covers both requests together.
  EXPECT_FALSE(service.CreateVfx("sparks"));
  EXPECT_EQ(log.Errors(), 1);
}

TEST_F(EffectsTest, FindsPlacesOnTheCanvas) {
  engine::SceneObject& eye = engine::NewObject("Camera");
  eye.Transform().Position({0, 0, -10});
  foundation::GameCameraHolder camera;
  camera.Value(eye.AddComponent<engine::Camera>());

  auto& canvas = engine::NewElement("Canvas").AddComponent<engine::Canvas>();
  const auto element = [&](Vector3 place) -> engine::SceneObject& {
    engine::SceneObject& object = engine::NewElement("Element", &canvas.Owner());
    object.Transform().LocalPosition(place);
    return object;
  };
  auto& fx = element({}).AddComponent<ui::UiFxView>();
  auto& particles = element({}).AddComponent<ui::ParticleUiView>();
  particles.moneyParticle = particles.Owner().AddComponent<engine::ParticleEffect>();
  UiService service({canvas}, camera, fx, particles);

  const Vector3 middle = canvas.Transform().Position();
  engine::Transform& pile = engine::NewObject("Pile").Transform();
  EXPECT_EQ(service.GetUiFxStartPoint({}), middle);
  EXPECT_EQ(service.GetUiFxStartPoint(pile), middle) << "the origin means nowhere";
  // Off the origin the object counts as a place. The camera is 10 units back, so it lands right of
  // the middle and at the same height.
  pile.Position({1, 0, 0});
  const Vector3 right = service.GetUiFxStartPoint(pile);
  EXPECT_GT(right.x, middle.x + 10);
  EXPECT_NEAR(right.y, middle.y, 1);
  engine::RectTransform& counter = engine::RectOf(element({100, 50, 0}));
  // A rect already lies on the canvas, and its own position comes back as it is.
  EXPECT_EQ(service.GetUiFxStartPoint(counter), counter.Position());

  service.PlayMoneyFx(right);
  EXPECT_EQ(particles.Transform().Position(), right);
  EXPECT_TRUE(particles.moneyParticle->IsPlaying());
}

TEST_F(EffectsTest, IndicatorsMayBeSwitchedOnBeforeTheyExist) {
  engine::SceneObject& finger = engine::NewObject("Finger");
  finger.SetActive(false);
  UiIndicatorService service;
  // The switch is thrown first and has to be remembered by name, because the object comes only
  // with Register.
  engine::Subscription active = service.Active("finger");
  engine::Subscription registered = service.Register("finger", finger);
  EXPECT_TRUE(finger.ActiveSelf());
  active.Dispose();
  EXPECT_FALSE(finger.ActiveSelf());
  // The first registration still holds the name, so the second gets a subscription that is not
  // active.
  EXPECT_FALSE(service.Register("finger", engine::NewObject("Other")).IsActive());
  registered.Dispose();
  (void)service.Active("finger");
  EXPECT_FALSE(finger.ActiveSelf());

  engine::Subscription shown = UiIndicatorService::ActivateDisposable(finger);
  EXPECT_TRUE(finger.ActiveSelf());
  shown.Dispose();
  EXPECT_FALSE(finger.ActiveSelf());
}

}  // namespace
}  // namespace presentation
