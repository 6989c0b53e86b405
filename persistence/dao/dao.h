// Access to one saved record.
#pragma once

#include <string>

namespace persistence {

template <class T>
class IDao {
 public:
  virtual ~IDao() = default;
  virtual const std::string& FileName() const = 0;
  virtual bool Exists() const = 0;
  // Logs what goes wrong and never throws; the saves before stay as they are.
  virtual void Save(const T& value) = 0;
  // Throws when there is no usable file. Damaged ones are kept aside.
  virtual T Load() = 0;
  virtual void Remove() = 0;
};

}  // namespace persistence
