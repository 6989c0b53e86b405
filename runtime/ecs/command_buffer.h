#pragma once

#include <memory>
#include <span>
#include <utility>
#include <vector>

namespace ecs {

// Requests for one frame: values queued by type, read all at once by the system that serves them.
class CommandBuffer {
 public:
  CommandBuffer() = default;
  CommandBuffer(const CommandBuffer&) = delete;
  CommandBuffer& operator=(const CommandBuffer&) = delete;

  // A fresh command to fill in at once: the reference holds until the next Create of its type.
  template <class TCommand>
  TCommand& Create() {
    return QueueOf<TCommand>().Create();
  }
  // In order of creation. Holds until Clear; commands created meanwhile are not in it.
  template <class TCommand>
  std::span<TCommand> GetCommands() {
    return QueueOf<TCommand>().commands;
  }
  template <class TCommand>
  void Clear() {
    QueueOf<TCommand>().Clear();
  }

 private:
  struct IQueue {
    virtual ~IQueue() = default;
  };

  template <class TCommand>
  struct Queue : IQueue {
    std::vector<TCommand> commands;
    // Arrays outgrown since the last Clear: somebody may be reading them.
    std::vector<std::vector<TCommand>> outgrown;

    TCommand& Create() {
      if (commands.size() == commands.capacity()) {
        std::vector<TCommand> larger;
        larger.reserve(commands.size() * 2 + 4);
        larger = commands;
        outgrown.push_back(std::exchange(commands, std::move(larger)));
      }
      return commands.emplace_back();
    }
    void Clear() {
      commands.clear();
      outgrown.clear();
    }
  };

  static int NextTypeNumber();
  template <class TCommand>
  static int TypeNumber() {
    static const int number = NextTypeNumber();
    return number;
  }

  template <class TCommand>
  Queue<TCommand>& QueueOf() {
    const size_t number = TypeNumber<TCommand>();
    if (number >= _queues.size()) _queues.resize(number + 1);
    if (!_queues[number]) _queues[number] = std::make_unique<Queue<TCommand>>();
    return static_cast<Queue<TCommand>&>(*_queues[number]);
  }

  std::vector<std::unique_ptr<IQueue>> _queues;  // by type number
};

}  // namespace ecs
