/*
 * Unpacks the argument text of an action into an id and a level, using the record that belongs to
 * the action's type. The result is attached to the action entity, where ArgsOf reads it.
 */
#include "progression/actions/action_args.h"

#include "config/action_args.h"
#include "config/packed_record.h"
#include "engine/text.h"
#include "progression/actions/action_handler.h"

namespace progression {

std::string ActionArgs::ToString() const {
  return level > 0 ? engine::Format("{0}, level {1}", id, level) : engine::Format("{0}", id);
}

ActionArgs ReadArgs(const config::ActionVo& actionVo) {
  ActionArgs args;
  // The first field of every such record is an id, the second a level.
  struct {
    ActionArgs& args;
    // The type of the field picks the overload; its name is ignored.
    void operator()(std::string_view, foundation::GlobalId& id) { args.id = id; }
    void operator()(std::string_view, int32_t& level) { args.level = level; }
  } take{args};
  config::WithActionArgs(actionVo.type, [&](auto empty) {
    using Record = decltype(empty);
    // A type without arguments leaves the defaults: an empty id and level 0.
    if constexpr (!std::is_same_v<Record, config::NoArgs>) {
      try {
        auto record = config::Unpack<Record>(actionVo.args);
        record.Fields(take);
      } catch (const std::logic_error& error) {
        throw ActionHandlerException(error.what());
      }
    }
  });
  return args;
}

void AddArgs(ecs::ActionEntity& action, const config::ActionVo& actionVo) {
  action.AddArgs(std::make_shared<ActionArgs>(ReadArgs(actionVo)));
}

const ActionArgs& ArgsOf(const ecs::ActionEntity& action) {
  // AddArgs must have run before. Arguments of another class throw std::bad_cast.
  return dynamic_cast<const ActionArgs&>(*action.Args()->Value);
}

}  // namespace progression
