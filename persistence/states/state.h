// Holds one saved record for the whole run.
#pragma once

#include "engine/events.h"
#include "engine/timers.h"
#include "persistence/dao/dao.h"

namespace persistence {

class IState {
 public:
  virtual ~IState() = default;
  // True when there was nothing to load at the start.
  virtual bool IsDefault() const = 0;
  virtual void Initialize() = 0;
};

template <class TStateVo>
class AState : public IState {
 public:
  bool IsDefault() const override { return _isDefault; }

  void Initialize() override {
    if (std::optional<TStateVo> loaded = LoadIfExists(_dao)) {
      StateVo = std::move(*loaded);
    } else {
      StateVo = {};
      _isDefault = true;
      SetDirty();
    }
    OnInitialized();
  }

 protected:
  explicit AState(IDao<TStateVo>& dao) : _dao(dao) {}
  ~AState() override { _pendingSave.Dispose(); }

  virtual void OnInitialized() {}

  // All changes of a frame are written once, at its end.
  void SetDirty() {
    if (!_pendingSave.IsActive()) {
      _pendingSave = engine::AtFrameEnd([this] { PersistImmediate(); });
    }
  }
  void PersistImmediate() {
    _pendingSave.Dispose();
    _dao.Save(StateVo);
  }

  TStateVo StateVo;

 private:
  IDao<TStateVo>& _dao;
  engine::Subscription _pendingSave;
  bool _isDefault = false;
};

}  // namespace persistence
