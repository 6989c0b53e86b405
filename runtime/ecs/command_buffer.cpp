/*
 * Numbers command types from 0 in order of first use; a type has the same number in all buffers.
 */
#include "runtime/ecs/command_buffer.h"

namespace ecs {

int CommandBuffer::NextTypeNumber() {
  static int next = 0;
  return next++;
}

}  // namespace ecs
