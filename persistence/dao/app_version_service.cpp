/*
 * Parses the application's version text anew on each call, so malformed text throws
 * std::invalid_argument from here.
 */
#include "persistence/dao/app_version_service.h"

#include "engine/application.h"

namespace persistence {

persistence::Version AppVersionService::Version() const {
  return persistence::Version::Parse(engine::Application::Version());
}

}  // namespace persistence
