// Lets only some elements of a canvas be touched.
#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/scene_object.h"

namespace ui {

class IUiFilter {
 public:
  virtual ~IUiFilter() = default;
  virtual bool BlockAll() const = 0;
  virtual void BlockAll(bool blockAll) = 0;
  // Adds to those that can be touched, by the instance ids of their objects. Without any all can.
  virtual void SetFilter(std::span<const uint64_t> ids) = 0;
  virtual void DropFilter() = 0;
};

// For who may choose what can be touched, but not block everything.
class UiFilterManager {
 public:
  explicit UiFilterManager(IUiFilter& filter) : _filter(filter) {}
  void SetFilter(std::span<const uint64_t> ids) { _filter.SetFilter(ids); }
  void DropFilter() { _filter.DropFilter(); }

 private:
  IUiFilter& _filter;
};

// Stands beside the canvas.
class CustomGraphicRaycaster final : public engine::Component, public IUiFilter {
 public:
  bool BlockAll() const override { return _blockAll; }
  void BlockAll(bool blockAll) override { _blockAll = blockAll; }
  void SetFilter(std::span<const uint64_t> ids) override;
  void DropFilter() override { _filter.clear(); }

  void OnCreated() override;

 private:
  bool Allows(const engine::SceneObject& element) const;

  std::vector<uint64_t> _filter;
  bool _blockAll = false;
};

}  // namespace ui
