// Handles to objects that somebody else owns and may destroy.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>

namespace engine {

// Everything a Ref can point at. The instance number is never used twice in a process, so it
// serves as hash and as cache key.
class Object {
 public:
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

  uint64_t InstanceId() const { return _instanceId; }
  // Where to find it, for log lines: "/Yard/Fence".
  virtual std::string ScenePath() const { return ""; }

 protected:
  Object();

 private:
  template <class T>
  friend class Ref;

  uint64_t _instanceId;
  uint32_t _slot;
};

class MissingReferenceException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

namespace detail {
bool IsAlive(uint32_t slot, uint64_t instanceId);
Object* FindObject(uint32_t slot, uint64_t instanceId);
[[noreturn]] void ThrowMissing(const std::type_info& type, bool wasSet);
}  // namespace detail

// Tests false and throws on use when empty or when its object is gone. T may be an interface that
// a component implements.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : _target(target) {
    if (!target) return;
    const Object* object = nullptr;
    if constexpr (std::is_convertible_v<T*, const Object*>) {
      object = target;
    } else {
      object = dynamic_cast<const Object*>(target);
      if (!object) throw std::invalid_argument("Only scene objects and components have handles");
    }
    _instanceId = object->_instanceId;
    _slot = object->_slot;
  }
  Ref(T& target) : Ref(&target) {}
  template <class U>
  requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
      : _target(other.Get()), _instanceId(_target ? other._instanceId : 0), _slot(other._slot) {}

  explicit operator bool() const { return _target && detail::IsAlive(_slot, _instanceId); }
  // Null when empty or gone.
  T* Get() const { return *this ? _target : nullptr; }
  // Also where T is only declared. Null when empty or gone.
  Object* AsObject() const { return detail::FindObject(_slot, _instanceId); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!*this) detail::ThrowMissing(typeid(T), _target != nullptr);
    return *_target;
  }

  uint64_t InstanceId() const { return _instanceId; }
  template <class U>
  bool operator==(const Ref<U>& other) const {
    return _instanceId == other.InstanceId();
  }
  // A dead handle equals null, as a dead object can no longer be told from none.
  bool operator==(std::nullptr_t) const { return !*this; }

 private:
  template <class U>
  friend class Ref;

  T* _target = nullptr;
  uint64_t _instanceId = 0;
  uint32_t _slot = 0;
};

// Holds memory that a running callback may still touch until the frame ends.
void KeepUntilFrameEnd(std::shared_ptr<void> memory);
// The frame loop's part of it.
void ReleaseKept();

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
  size_t operator()(const engine::Ref<T>& ref) const noexcept { return ref.InstanceId(); }
};
