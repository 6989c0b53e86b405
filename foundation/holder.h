// Services that carry one value which becomes known only after the services were bound.
#pragma once

#include <utility>

namespace foundation {

template <class T>
class IHolderReadOnly {
 public:
  virtual ~IHolderReadOnly() = default;
  virtual const T& Value() const = 0;
};

template <class T>
class IHolder : public IHolderReadOnly<T> {
 public:
  using IHolderReadOnly<T>::Value;
  virtual void Value(T value) = 0;
};

// Interface: IHolder<T> or one derived from it.
template <class T, class Interface = IHolder<T>>
class AHolder : public Interface {
 public:
  const T& Value() const final { return _value; }
  void Value(T value) final { _value = std::move(value); }

 protected:
  AHolder() = default;
  explicit AHolder(T value) : _value(std::move(value)) {}

 private:
  T _value{};
};

}  // namespace foundation
