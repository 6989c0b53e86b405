/*
 * Push fits each row to the number of headers, so Print can index every row by column. Print
 * measures the columns first, then pads the cells to those widths.
 */
#include "foundation/table_printer.h"

#include <algorithm>
#include <span>

namespace foundation {
namespace {

// In characters, not bytes.
int LengthOf(std::string_view text) {
  // UTF-8 continuation bytes have the form 10xxxxxx and are skipped, so a two-byte letter counts
  // as one.
  return static_cast<int>(
      std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xc0) != 0x80; }));
}

}  // namespace

void TablePrinter::Push(ArrayRef<std::string> values) {
  if (values.size() != _headers.size()) {
    std::vector<std::string> fitted(values.begin(), values.end());
    fitted.resize(_headers.size());
    values = std::move(fitted);
  }
  _rows.push_back(std::move(values));
}

std::string TablePrinter::Print() const {
  std::vector<int> widths(_headers.size());
  for (size_t column = 0; column < widths.size(); ++column) {
    widths[column] = LengthOf(_headers[column]);
    // Measured at each call, as cells of a shared row may have changed since Push.
    for (const auto& row : _rows) widths[column] = std::max(widths[column], LengthOf(row[column]));
  }

  std::string text;
  const auto addLine = [&](std::span<const std::string> cells) {
    text += "| ";
    for (size_t column = 0; column < widths.size(); ++column) {
      text += Align(cells[column], widths[column]) + " | ";
    }
    text += '\n';
  };

  addLine(_headers);
  text += '|';
  // Two more dashes cover the blanks around a cell: width 3 gives five dashes and a plus.
  for (const int width : widths) text += std::string(static_cast<size_t>(width) + 2, '-') + '+';
  // Replaces the last plus or, without headers, the opening bar.
  text.back() = '\n';
  for (const auto& row : _rows) addLine(row);
  return text;
}

std::string TablePrinter::Align(std::string_view text, int width) {
  const int missing = std::max(0, width - LengthOf(text));
  return std::string(text) + std::string(static_cast<size_t>(missing), ' ');
}

}  // namespace foundation
