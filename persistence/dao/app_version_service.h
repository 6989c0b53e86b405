// The version of the running application, stamped on every save.
#pragma once

#include "persistence/dao/version.h"

namespace persistence {

class IAppVersionService {
 public:
  virtual ~IAppVersionService() = default;
  virtual persistence::Version Version() const = 0;
};

class AppVersionService : public IAppVersionService {
 public:
  persistence::Version Version() const override;
};

}  // namespace persistence
