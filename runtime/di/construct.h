// Calls a class's constructor with services of a container. The constructor is the declaration of
// what a class needs:
//
//   Bootstrap(Contexts& contexts, Local<std::vector<ISystem*>> systems);
//
// A parameter may be a reference to a service, a pointer to one that may be missing (null when
// nobody bound it), a vector of pointers to all services of a contract, or a reference or vector in
// Local. Where there are several constructors the longest that fits is taken.
#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace di {

class Container;

// Marks a parameter that is served by the container at hand only, never by its parents.
template <class T>
struct Local {
  T value;
};

namespace detail {

template <class T>
inline constexpr bool IsService = std::is_class_v<T>;
template <class T>
inline constexpr bool IsService<std::vector<T>> = false;
template <class T>
inline constexpr bool IsService<Local<T>> = false;
template <>
inline constexpr bool IsService<std::string> = false;

// Not itself: that would be its copy constructor.
template <class T, class Constructed>
concept ServiceFor =
    IsService<std::remove_cv_t<T>> && !std::is_same_v<std::remove_cv_t<T>, Constructed>;

// Becomes whatever service the parameter in its place asks for.
template <class Constructed>
struct Argument {
  Container& container;

  template <ServiceFor<Constructed> T>
  operator T&() const;
  template <ServiceFor<Constructed> T>
  operator T*() const;
  template <class T>
  operator std::vector<T*>() const;
  template <class T>
  operator Local<T&>() const;
  template <class T>
  operator Local<std::vector<T*>>() const;
};

template <class T, size_t>
using ArgumentAt = Argument<T>;

template <class T, size_t... I>
constexpr bool Takes(std::index_sequence<I...>) {
  return std::is_constructible_v<T, ArgumentAt<T, I>...>;
}

template <class T, size_t Count = 20>
constexpr int ParameterCount() {
  if constexpr (Takes<T>(std::make_index_sequence<Count>())) {
    return Count;
  } else if constexpr (Count > 0) {
    return ParameterCount<T, Count - 1>();
  } else {
    return -1;
  }
}

template <class T, size_t... I>
std::unique_ptr<T> Create(Container& container, std::index_sequence<I...>) {
  // Braces, because they resolve the arguments from left to right.
  return std::unique_ptr<T>(new T{ArgumentAt<T, I>{container}...});
}

template <class T>
std::unique_ptr<T> Create(Container& container) {
  static_assert(!std::is_abstract_v<T>, "An abstract class cannot be constructed");
  constexpr int count = ParameterCount<T>();
  static_assert(count >= 0, "The class has no constructor that takes services only");
  if constexpr (count >= 0) return Create<T>(container, std::make_index_sequence<count>());
}

}  // namespace detail
}  // namespace di
