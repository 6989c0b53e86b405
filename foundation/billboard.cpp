/*
 * Billboards enter one shared list when they become visible and leave it when they no longer are.
 */
#include "foundation/billboard.h"

#include <algorithm>

#include "foundation/list_edit.h"

namespace foundation {
namespace {

std::vector<Billboard*>& Visible() {
  static std::vector<Billboard*> visible;
  return visible;
}

}  // namespace

const std::vector<Billboard*>& Billboard::Collection() {
  return Visible();
}

void Billboard::OnBecameVisible() {
  if (_isVisible) return;
  _isVisible = true;
  Visible().push_back(this);
}

void Billboard::OnBecameInvisible() {
  // OnDestroyed() comes through here too, and a billboard that is not visible has no entry to
  // remove.
  if (!_isVisible) return;
  _isVisible = false;
  RemoveWithSwapAtIndex(Visible(), IndexOf(std::span(Visible()), this));
}

}  // namespace foundation
