/*
 * Turns failures met while copying records and entities into log lines, so that the templates
 * calling these functions need no logging header and can carry on with the next item.
 */
#include "persistence/states/entity_access.h"

#include "engine/log.h"

namespace persistence::detail {

// The caller passes typeid(*this) of a polymorphic class, so the line names the concrete access
// and not the shared template.
void LogFailedRead(const std::type_info& access, const std::type_info& record,
                   const std::exception& cause) {
  engine::LogError(engine::Format("[{0}] Cannot set entity state {1} -> {2}: {3}",
                                  engine::TypeName(access), engine::TypeName(record),
                                  engine::FullTypeName(record), cause.what()));
}

void LogFailedWrite(const std::type_info& access, const ecs::Entity& entity,
                    const std::exception& cause) {
  engine::LogError(
      engine::Format("[{0}] Cannot save {1}: {2}", engine::TypeName(access), entity, cause.what()));
}

// Only reports: the caller goes on with the first entity of the group.
void LogSeveral(const std::type_info& access) {
  engine::LogError(engine::Format("[{0}] Has more one entity.", engine::TypeName(access)));
}

}  // namespace persistence::detail
