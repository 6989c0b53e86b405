/*
 * Indexes a window's elements by name and splits the two-part text that addresses one of them;
 * input that doesn't fit throws std::invalid_argument from the constructor.
 */
#include "ui/framework/ui_elements.h"

#include <stdexcept>

namespace ui {

WindowData::WindowData(std::string name, const std::vector<IUiElement*>& elements)
    : _name(std::move(name)) {
  for (IUiElement* element : elements) {
    if (!_elements.emplace(element->Name(), element).second) {
      throw std::invalid_argument("Two elements of a window are named " + element->Name());
    }
  }
}

Path::Path(std::string_view text) {
  std::vector<std::string> parts;
  for (size_t start = 0; start < text.size();) {
    const size_t end = std::min(text.find('.', start), text.size());
    // Empty parts are dropped: ".Hud..Settings" still gives Hud and Settings, while "Hud" alone
    // throws below.
    if (end > start) parts.emplace_back(text.substr(start, end - start));
    start = end + 1;
  }
  if (parts.size() != 2) {
    throw std::invalid_argument("[Path] Path to element not correct: " + std::string(text));
  }
  Window = parts[0];
  Element = parts[1];
}

}  // namespace ui
