// A message to be read and closed.
#pragma once

#include <string>

#include "ui/framework/closable_views.h"
#include "ui/startup/project_window_controller.h"

namespace engine {
class Label;
}

namespace ui {

// Travels by const reference from OpenOkModal through Open to SetArgs, which puts both strings
// into the labels.
struct OkModalWindowArgs {
  std::string Title, Message;
};

// The two interfaces give the listeners for closing their buttons, so those need not know this
// view.
class OkModalView final : public UiView, public IClosableView, public IClosableBackgroundView {
 public:
  engine::Ref<engine::Button> closeBtn, backgroundBtn;
  engine::Ref<engine::Label> titleText, messageText;

  engine::Ref<engine::Button> CloseBtn() const override { return closeBtn; }
  engine::Ref<engine::Button> CloseBackgroundBtn() const override { return backgroundBtn; }
};

class OkModalController final : public UiController<OkModalView>, public di::IInitializable {
 public:
  explicit OkModalController(IProjectWindowController& projectWindowController)
      : _projectWindowController(projectWindowController) {}

  void Initialize() override;
  void SetArgs(const OkModalWindowArgs& context);

 private:
  // Borrowed, so it has to outlive this controller.
  IProjectWindowController& _projectWindowController;
};

class OkModalWindow final : public AProjectWindow, public IOpenContext<OkModalWindowArgs> {
 public:
  std::string Name() const override { return "OkModal"; }
  // Needs AddControllers to have run before, as the pointer is null until then.
  void Open(const OkModalWindowArgs& context) override { _okModalController->SetArgs(context); }

 protected:
  // Keeps the address of the controller that was added, which is how Open reaches it with the
  // texts.
  void AddControllers() override { _okModalController = &AddController<OkModalController>(); }

 private:
  // Null until AddControllers; not owned, and never deleted here.
  OkModalController* _okModalController = nullptr;
};

}  // namespace ui
