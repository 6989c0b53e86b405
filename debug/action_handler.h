// What a button of the debug panel does.
#pragma once

#include <cstdint>
#include <string>

#include "engine/enum_names.h"
#include "engine/events.h"
#include "runtime/di/services.h"

namespace debug {

// In the order in which the panel shows them.
enum class EActionGroup : uint8_t {
  Ads,
  Debugging,
  Gameplay,
  Blueprint,
  Decor,
  Craft,
  Currencies,
  Weapon,
  Save,
};
ENUM_NAMES(EActionGroup, Ads, Debugging, Gameplay, Blueprint, Decor, Craft, Currencies, Weapon,
           Save)

class IActionHandler {
 public:
  virtual ~IActionHandler() = default;
  // Within its group.
  virtual int Order() const = 0;
  virtual EActionGroup Group() const = 0;
  // Of a switch: what the next click does.
  virtual const engine::Property<std::string>& Name() const = 0;
  virtual void OnClick() = 0;
};

class ADebugActionHandler : public IActionHandler, public di::IInitializable {
 public:
  int Order() const override { return 0; }
  const engine::Property<std::string>& Name() const final { return _name; }
  void Initialize() override { UpdateName(); }
  void OnClick() final {
    Handle();
    UpdateName();
  }

 protected:
  void UpdateName() { _name.Value(GetName()); }
  virtual void Handle() = 0;
  virtual std::string GetName() const = 0;

 private:
  engine::Property<std::string> _name;
};

}  // namespace debug
