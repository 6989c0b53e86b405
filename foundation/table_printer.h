// A text table with columns as wide as their longest cell, for logs and tools.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundation/array_ref.h"

namespace foundation {

class TablePrinter {
 public:
  explicit TablePrinter(std::vector<std::string> headers) : _headers(std::move(headers)) {}

  // Surplus values are dropped, missing cells stay empty. A row of the right length is shared:
  // later changes to it show.
  void Push(ArrayRef<std::string> values);
  std::string Print() const;

  // Pads with blanks on the right.
  static std::string Align(std::string_view text, int width);

 private:
  std::vector<std::string> _headers;
  std::vector<ArrayRef<std::string>> _rows;
};

}  // namespace foundation
