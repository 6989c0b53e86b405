// A callable that can be compared: two are equal when they call the same operation on the same
// receiver. Lambdas are equal only to copies of the delegate made from them.
#pragma once

#include <memory>
#include <type_traits>
#include <utility>

namespace engine {

template <class Signature>
class Delegate;

template <class R, class... Args>
class Delegate<R(Args...)> {
 public:
  Delegate() = default;
  Delegate(std::nullptr_t) {}

  // The first condition keeps this from being chosen over the copy constructor for a non-const
  // Delegate, which would wrap it in a new closure and make the copy unequal to its source.
  template <class F>
  requires(!std::is_same_v<std::decay_t<F>, Delegate> && std::is_invocable_r_v<R, F&, Args...>)
      Delegate(F&& callable)
      : _closure(std::make_shared<std::decay_t<F>>(std::forward<F>(callable))) {
    // Copies share this heap object, so its address serves as their identity.
    _target = _closure.get();
    _thunk = [](void* target, Args... args) -> R {
      return (*static_cast<std::decay_t<F>*>(target))(std::forward<Args>(args)...);
    };
  }

  // Takes no ownership: the receiver must outlive the calls. Method is a template argument, so the
  // thunk itself stands for it and nothing more has to be stored or compared.
  template <auto Method, class T>
  static Delegate Bind(T* receiver) {
    Delegate delegate;
    // Const is dropped only to fit void*; the thunk casts back to T*, which has it again.
    delegate._target = const_cast<std::remove_const_t<T>*>(receiver);
    delegate._thunk = [](void* target, Args... args) -> R {
      return (static_cast<T*>(target)->*Method)(std::forward<Args>(args)...);
    };
    return delegate;
  }

  // Test with bool first: an empty delegate has no thunk to call.
  R operator()(Args... args) const { return _thunk(_target, std::forward<Args>(args)...); }
  explicit operator bool() const { return _thunk != nullptr; }
  bool operator==(const Delegate& other) const {
    return _target == other._target && _thunk == other._thunk;
  }

 private:
  void* _target = nullptr;
  R (*_thunk)(void*, Args...) = nullptr;
  std::shared_ptr<void> _closure;
};

namespace detail {
template <class Method>
struct MethodSignature;
template <class R, class T, class... Args>
struct MethodSignature<R (T::*)(Args...)> {
  using Type = R(Args...);
};
template <class R, class T, class... Args>
struct MethodSignature<R (T::*)(Args...) const> {
  using Type = R(Args...);
};
}  // namespace detail

// Bind<&Door::Open>(door)
template <auto Method, class T>
auto Bind(T* receiver) {
  using Signature = typename detail::MethodSignature<decltype(Method)>::Type;
  return Delegate<Signature>::template Bind<Method>(receiver);
}

}  // namespace engine
