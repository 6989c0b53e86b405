/*
 * Tracks which objects are alive, so that handles can be tested without touching freed memory. An
 * object takes a slot when built and clears its number there when destroyed. Handles compare their
 * number with the slot's, so a reused slot doesn't revive old ones. Separately, a list keeps
 * memory until the frame loop releases it.
 */
#include "engine/ref.h"

#include "engine/text.h"

namespace engine {
namespace {

struct ObjectTable {
  std::vector<uint64_t> instances{0};  // slot 0 is never used
  std::vector<Object*> objects{nullptr};
  std::vector<uint32_t> freeSlots;
  uint64_t lastInstance = 0;
};

// Leaked on purpose: objects with static lifetime may die after any other static.
ObjectTable& Table() {
  static ObjectTable& table = *new ObjectTable;
  return table;
}

std::vector<std::shared_ptr<void>>& Kept() {
  static std::vector<std::shared_ptr<void>>& kept = *new std::vector<std::shared_ptr<void>>;
  return kept;
}

}  // namespace

Object::Object() {
  ObjectTable& table = Table();
  _instanceId = ++table.lastInstance;
  if (table.freeSlots.empty()) {
    _slot = static_cast<uint32_t>(table.instances.size());
    table.instances.push_back(_instanceId);
    table.objects.push_back(this);
  } else {
    // Slot 5, freed by object 8 and taken by object 12, now holds 12; a handle with 8 fails the
    // comparison.
    _slot = table.freeSlots.back();
    table.freeSlots.pop_back();
    table.instances[_slot] = _instanceId;
    table.objects[_slot] = this;
  }
}

Object::~Object() {
  Table().instances[_slot] = 0;
  Table().freeSlots.push_back(_slot);
}

namespace detail {

bool IsAlive(uint32_t slot, uint64_t instanceId) {
  return Table().instances[slot] == instanceId;
}

Object* FindObject(uint32_t slot, uint64_t instanceId) {
  // Slot 0 holds number 0, so IsAlive alone would accept an empty handle.
  return slot != 0 && IsAlive(slot, instanceId) ? Table().objects[slot] : nullptr;
}

void ThrowMissing(const std::type_info& type, bool wasSet) {
  throw MissingReferenceException(
      Format(wasSet ? "The {0} has been destroyed but is still accessed" : "The {0} is not set",
             TypeName(type)));
}

}  // namespace detail

void KeepUntilFrameEnd(std::shared_ptr<void> memory) {
  Kept().push_back(std::move(memory));
}

void ReleaseKept() {
  // Freeing may dispose more; that waits for its own turn here.
  while (!Kept().empty()) {
    // Swapped out first, so destructors that keep more memory append to a fresh list and not to
    // the one being destroyed.
    const auto released = std::exchange(Kept(), {});
  }
}

}  // namespace engine
