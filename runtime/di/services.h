// What a service may implement to be driven by the scope whose container made it.
#pragma once

namespace di {

class Container;

// Disposed with its container, newest first.
class IDisposable {
 public:
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;
};

// Initialized once: at the scope's first frame, or at once when created later.
class IInitializable {
 public:
  virtual ~IInitializable() = default;
  virtual void Initialize() = 0;
};

class IUpdatable {
 public:
  virtual ~IUpdatable() = default;
  virtual void Update() = 0;
};

class ILateUpdatable {
 public:
  virtual ~ILateUpdatable() = default;
  virtual void LateUpdate() = 0;
};

class IFixedUpdatable {
 public:
  virtual ~IFixedUpdatable() = default;
  virtual void FixedUpdate() = 0;
};

// Created as soon as its container is built, not at first use.
class INonLazy {
 public:
  virtual ~INonLazy() = default;
};

// For objects that the engine or a base class constructs: they take their services here. Overrides
// call the base first.
class IInjectable {
 public:
  virtual ~IInjectable() = default;
  virtual void InjectMembers(Container& container) = 0;
};

}  // namespace di
