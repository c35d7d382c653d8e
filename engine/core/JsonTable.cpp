// ReadTable fills rows straight from the parser's events. Only a list or a record inside a row is built as a JSON value
// first.
#include <boost/json/basic_parser_impl.hpp>
#include <boost/json/value_stack.hpp>

#include "engine/core/Json.h"
#include "engine/core/JsonScalars.h"

namespace engine {
namespace {

using namespace detail;

// TableHandler's functions with lower-case names are those that the parser calls.
class TableHandler {
 public:
  using Error = json::error_code;
  // The parser requires these four limits of its handler and fails beyond them; SIZE_MAX sets no
  // practical limit.
  static constexpr size_t max_object_size = SIZE_MAX;
  static constexpr size_t max_array_size = SIZE_MAX;
  static constexpr size_t max_key_size = SIZE_MAX;
  static constexpr size_t max_string_size = SIZE_MAX;

  TableHandler(const Type& rowType, FunctionRef<void*()> nextRow) : rowType_(rowType), nextRow_(nextRow) {}

  // Rows count from 1, because BeginRow raises the count as a row opens, so "row 0" means that
  // reading failed before any row. After an unknown key only the row is named.
  std::string Place() const {
    return "row " + std::to_string(rowCount_) + (column_ ? ", " + std::string(column_->name) : "");
  }

  bool on_object_begin(Error&) {
    if (depth_ == kOutside) ThrowNotRows();
    if (depth_ == kInTable) BeginRow();
    return Descend();
  }

  bool on_array_begin(Error&) {
    if (depth_ == kInTable) ThrowNotRows();
    return Descend();
  }

  bool on_object_end(size_t size, Error&) {
    // InCell is asked before Ascend lowers the depth, so the end of a nested record still counts
    // as inside the cell, and the end of the row itself does not.
    if (InCell()) cell_.push_object(size);
    return Ascend();
  }

  bool on_array_end(size_t size, Error&) {
    if (InCell()) cell_.push_array(size);
    return Ascend();
  }

  bool on_key(std::string_view last, size_t, Error&) {
    const std::string_view key = Joined(last);
    if (InCell())
      cell_.push_key(key);
    else
      ChooseColumn(key);
    // The pieces are cleared only now, because key may be a view into parts_.
    parts_.clear();
    return true;
  }

  bool on_string(std::string_view last, size_t, Error&) {
    Take<StoreText, &json::value_stack::push_string>(Joined(last));
    parts_.clear();
    return true;
  }

  bool on_int64(int64_t value, std::string_view, Error&) {
    return Take<StoreWhole, &json::value_stack::push_int64>(value);
  }

  bool on_double(double value, std::string_view, Error&) {
    return Take<StoreNumber, &json::value_stack::push_double>(value);
  }

  // Whole numbers above the int64 range arrive here and are rounded to a double:
  // 18446744073709551615 becomes 18446744073709551616.
  bool on_uint64(uint64_t value, std::string_view text, Error& error) { return on_double(double(value), text, error); }
  bool on_bool(bool value, Error&) { return Take<StoreBool, &json::value_stack::push_bool>(value); }

  bool on_null(Error&) {
    if (depth_ < kInRow) ThrowNotRows();
    // A null directly in a row stores nothing, so the field keeps what nextRow gave it. Inside a
    // cell it must be pushed, or the sizes passed to push_array and push_object would not match
    // the stack.
    if (InCell()) cell_.push_null();
    return true;
  }

  bool on_string_part(std::string_view part, size_t, Error&) {
    parts_.append(part);
    return true;
  }

  bool on_key_part(std::string_view part, size_t size, Error& error) { return on_string_part(part, size, error); }
  // Pieces of a number can be dropped, since its finished value arrives in on_int64, on_uint64 or
  // on_double.
  bool on_number_part(std::string_view, Error&) { return true; }
  bool on_comment_part(std::string_view, Error&) { return true; }
  bool on_comment(std::string_view, Error&) { return true; }
  bool on_document_begin(Error&) { return true; }
  bool on_document_end(Error&) { return true; }

 private:
  // depth_ counts the open brackets. In [{"a": 1, "b": [2]}] the 1 is met at depth 2, in the row,
  // and the 2 at depth 3, in a cell.
  static constexpr int kOutside = 0;
  static constexpr int kInTable = 1;
  static constexpr int kInRow = 2;

  struct Column {
    std::string_view name{};
    const Type* type = nullptr;
    ptrdiff_t offset = 0;
  };

  [[noreturn]] static void ThrowNotRows() { throw std::runtime_error("a table is a list of rows"); }
  bool InCell() const { return depth_ > kInRow; }

  void BeginRow() {
    row_ = static_cast<char*>(nextRow_());
    ++rowCount_;
    expected_ = 0;
    // The layout is measured on the first row and reused, so nextRow must return an object of
    // rowType_ each time. Earlier rows are not touched again.
    if (!columns_.empty()) return;
    EachField(rowType_, row_, [&](const Field& field, void* place) {
      columns_.push_back({field.name, &field.type(), static_cast<char*>(place) - row_});
    });
  }

  bool Descend() {
    // This compares the depth before the step, so only the outermost bracket of a cell resets the
    // stack. The reset also drops a value left there under an unknown key.
    if (depth_++ == kInRow) cell_.reset();
    return true;
  }

  bool Ascend() {
    // Back at kInRow, the cell's outer bracket has closed and the stack holds one finished value.
    if (--depth_ == kInRow && column_) ReadNested(*column_->type, row_ + column_->offset, cell_.release());
    return true;
  }

  // ChooseColumn first tries the field after the last one: files keep the order of the fields, so that nearly always
  // fits.
  void ChooseColumn(std::string_view key) {
    column_ = nullptr;
    // Each column is tried at most once, wrapping at the end. With fields a, b, c and keys a, c,
    // the second search tries b, then c. An unknown key brings expected_ back to where it was.
    for (size_t tries = columns_.size(); tries > 0 && !column_; --tries) {
      if (columns_[expected_].name == key) column_ = &columns_[expected_];
      if (++expected_ == columns_.size()) expected_ = 0;
    }
  }

  std::string_view Joined(std::string_view last) { return parts_.empty() ? last : parts_.append(last); }

  template <auto Store, auto Push, class T>
  bool Take(T value) {
    if (depth_ < kInRow) ThrowNotRows();
    if (InCell())
      (cell_.*Push)(value);
    else if (column_)
      Store(*column_->type, row_ + column_->offset, value);
    return true;
  }

  const Type& rowType_;
  FunctionRef<void*()> nextRow_;
  std::vector<Column> columns_;
  char* row_ = nullptr;
  size_t rowCount_ = 0;
  const Column* column_ = nullptr;
  size_t expected_ = 0;
  int depth_ = kOutside;
  std::string parts_;       // a key or text that arrives in pieces
  json::value_stack cell_;  // a list or record inside a row
};

}  // namespace

void ReadTable(std::string_view text, const Type& row, FunctionRef<void*()> nextRow) {
  const json::parse_options options{.allow_comments = true, .allow_trailing_commas = true};
  json::basic_parser<TableHandler> parser(options, row, nextRow);
  try {
    json::error_code error;
    const size_t used = parser.write_some(false, text.data(), text.size(), error);
    if (error) throw std::runtime_error(error.message());
    // write_some stops after the first complete value without an error, so leftover text shows
    // only in the count.
    if (used != text.size()) throw std::runtime_error("text after the last row");
  } catch (const std::exception& error) {
    ThrowMisfit(parser.handler().Place(), error.what());
  }
}

}  // namespace engine
