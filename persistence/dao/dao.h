// Access to one saved record.
#pragma once

#include <exception>
#include <optional>
#include <string>

#include "engine/log.h"

namespace persistence {

template <class T>
class IDao {
 public:
  virtual ~IDao() = default;
  virtual const std::string& FileName() const = 0;
  virtual bool Exists() = 0;
  // Goes on after the call. What goes wrong is logged then or at the next call, never thrown, and
  // the saves before stay as they are.
  virtual void Save(const T& value) = 0;
  // Throws when there is no usable file. Damaged ones are kept aside, while those that can't be
  // read stay, and no save takes their place.
  virtual T Load() = 0;
  virtual void Remove() = 0;
};

// Nothing when there is no usable file: the game then starts afresh.
template <class T>
std::optional<T> LoadIfExists(IDao<T>& dao) {
  if (!dao.Exists()) return std::nullopt;
  try {
    return dao.Load();
  } catch (const std::exception& exception) {
    engine::LogError(exception.what());
    return std::nullopt;
  }
}

}  // namespace persistence
