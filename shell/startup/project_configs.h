// Settings for developers. Players get the release ones.
#pragma once

#include <memory>

#include "engine/input.h"
#include "foundation/global_id.h"

namespace shell {

// Gives the settings for developers through two interfaces: IProjectConfigs for the start of the
// game and IDebugSettingsBase for debugging aids. DebugSettingsBase serves both from one object
// that Load fills, while ReleaseProjectConfigs has a fixed answer and reads nothing.
class IProjectConfigs {
 public:
  virtual ~IProjectConfigs() = default;
  // New games start without the story.
  virtual bool SkipIntro() const = 0;
};

class ReleaseProjectConfigs final : public IProjectConfigs {
 public:
  bool SkipIntro() const override { return false; }
};

struct KeyboardBinds {
  engine::Key hideUi = engine::Key::H;
  engine::Key pingCurrency = engine::Key::P;
  foundation::GlobalId currencyForPing;

  // Passes each field with its name to a visitor. A field that isn't listed here stays unknown to
  // it.
  template <class V>
  void Fields(V& v) {
    v("hideUi", hideUi), v("pingCurrency", pingCurrency), v("currencyForPing", currencyForPing);
  }
};

class IDebugSettingsBase {
 public:
  virtual ~IDebugSettingsBase() = default;
  // The type needs its namespace, because inside the class the plain name means this method.
  virtual const shell::KeyboardBinds& KeyboardBinds() const = 0;
  // What makes the player strike like a god.
  virtual foundation::GlobalId GodDamageBuffId() const = 0;
};

class DebugSettingsBase final : public IDebugSettingsBase, public IProjectConfigs {
 public:
  // From assets/Configs/DebugSettings.json; all defaults without it.
  static std::shared_ptr<DebugSettingsBase> Load();

  bool SkipIntro() const override { return _skipIntro; }
  const shell::KeyboardBinds& KeyboardBinds() const override { return _keyboardBinds; }
  foundation::GlobalId GodDamageBuffId() const override { return _godDamageBuffId; }

  // Public while the fields are private: this is how a reader from outside fills them.
  template <class V>
  void Fields(V& v) {
    v("skipIntro", _skipIntro);
    v("godDamageBuffId", _godDamageBuffId);
    v("keyboardBinds", _keyboardBinds);
  }

 private:
  bool _skipIntro = false;
  foundation::GlobalId _godDamageBuffId;
  shell::KeyboardBinds _keyboardBinds;
};

}  // namespace shell
