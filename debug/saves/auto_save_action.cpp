/*
 * Listens to the log and to the missions, and saves through the shared tool when a mission is
 * initialized and the flag is on. The flag starts off and is flipped by Handle. A mission error or
 * a logged exception clears it, and it stays off until the next press.
 */
#include "debug/action_handler.h"
#include "debug/saves/save_load_tool.h"
#include "engine/log.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/di/binding.h"

namespace debug {

// Shares a save at the beginning of each mission, until something goes wrong.
class AutoSaveActionHandler final : public ADebugActionHandler, public di::IDisposable {
 public:
  AutoSaveActionHandler(ecs::MissionContext& missions, SaveLoadTool& saveLoadTool)
      : _missions(missions), _saveLoadTool(saveLoadTool) {}
  EActionGroup Group() const override { return EActionGroup::Save; }

  void Initialize() override {
    using Handler = AutoSaveActionHandler;
    _lifetime.Add(
        engine::OnLogMessage().Subscribe([this](const auto& log) { HandleException(log); }));
    // An entity of its own carries both mission subscriptions.
    ecs::MissionEntity& listener = _missions.CreateEntity();
    _lifetime.Add(
        listener.SubscribeAnyInitialized(engine::Bind<&Handler::OnMissionInitialize>(this), false));
    _lifetime.Add(listener.SubscribeAnyInitializationError(
        engine::Bind<&Handler::OnMissionError>(this), false));
    UpdateName();
  }
  // Ends the log and mission subscriptions together, since their handlers point to this object.
  void Dispose() override { _lifetime.Dispose(); }

 protected:
  std::string GetName() const override {
    return _hasAutoSave ? "Auto Save On Start Mission OFF" : "Auto Save On Start Mission ON";
  }
  void Handle() override { _hasAutoSave = !_hasAutoSave; }

 private:
  // A save that fails is logged as an exception, which ends it too.
  void OnMissionInitialize(ecs::MissionEntity&) {
    if (_hasAutoSave) _saveLoadTool.Save(_saveLoadTool.GetExportName(), true);
  }
  void OnMissionError(ecs::MissionEntity&, float, int, const std::string&) { Stop(); }
  void HandleException(const engine::LogMessage& log) {
    // Whichever code logged the exception, it ends the saving. While the flag is off nothing is
    // reported, so a run of exceptions gives one message.
    if (log.type != engine::LogType::Exception || !_hasAutoSave) return;
    // The flag is cleared before the error is logged, because that message can come back to this
    // handler.
    Stop();
    engine::LogError("Auto save of mission was stopped because an exception was caught: " +
                     log.message);
  }
  void Stop() {
    _hasAutoSave = false;
    // The name depends on the flag, which changes here without a press.
    UpdateName();
  }

  ecs::MissionContext& _missions;
  SaveLoadTool& _saveLoadTool;
  bool _hasAutoSave = false;
  engine::SubscriptionSet _lifetime;
};

BOUND_AS(AutoSaveActionHandler, IActionHandler)

}  // namespace debug
