/*
 * Copies and deletes folder trees, moves ranges between byte vectors, and appends to or reads text
 * files. The MemCpy overloads all end in one copy that is checked at both ends. The three writers
 * end in WriteFileStreamByLine, which appends, so what a file held before stays. Writers and
 * reader take their path from InFolder, and ReadFileList cuts its text with SplitLines.
 */
#include "game/framework/tools/FileTools.h"

#include <cstring>

#include "engine/core/Files.h"
#include "engine/core/Strings.h"
#include "game/Common.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using Bytes = FileTools::Bytes;

// The casts are needed because MemCpy names four functions and a template argument must be exactly
// one of them.
const bool kFileToolsExposed =
    script::Expose<script::overload<void(Bytes&, const Bytes&, int)>(&FileTools::MemCpy),
                   script::overload<void(Bytes&, const Bytes&, int, int)>(&FileTools::MemCpy),
                   script::overload<void(Bytes&, int, const Bytes&, int, int)>(&FileTools::MemCpy),
                   script::overload<void(Bytes&, const Bytes&, int, int, int)>(&FileTools::MemCpy),
                   &StreamTools::WriteFileByLine, &StreamTools::WriteFileInfoByLine,
                   &StreamTools::WriteFileStreamByLine, &StreamTools::ReadFileList>();

// The signs are tested first, as a negative int would turn into a huge size_t. The sum is taken in
// size_t so that it cannot overflow an int. An empty range at the very end fits: start 4 and
// length 0 in 4 bytes.
bool Fits(const Bytes& bytes, int start, int length) {
  return start >= 0 && length >= 0 && size_t(start) + size_t(length) <= bytes.size();
}

// This also runs before a read, so even looking for a file leaves its folder behind.
fs::path InFolder(const std::string& folder, const std::string& name) {
  fs::create_directories(folder);
  return folder + "/" + name;
}

}  // namespace

std::vector<std::string> SplitLines(std::string_view text) {
  std::vector<std::string> lines;
  for (std::string_view line : Split(text, '\n'))
    lines.emplace_back(line.substr(0, line.size() - line.ends_with('\r')));
  // A final line break leaves an empty piece, which is no line: "a\r\nb\n" gives "a" and "b". Just
  // one is dropped, so a blank last line survives: "a\n\n" gives "a" and "".
  if (lines.back().empty()) lines.pop_back();
  return lines;
}

// The bytes 1, 2, 0, 0 give 1 + 2 * 256 = 513. Fewer than four bytes make at() throw, and further
// ones are ignored.
int32_t FileTools::ByteToInt(const Bytes& tmpBytes) {
  HOOK(&FileTools::ByteToInt, tmpBytes);
  return tmpBytes.at(0) | tmpBytes.at(1) << 8 | tmpBytes.at(2) << 16 | tmpBytes.at(3) << 24;
}

bool FileTools::IsExistFile(const std::string& path) {
  HOOK(&FileTools::IsExistFile, path);
  return fs::is_regular_file(path);
}

// Making the source first turns a missing source into an empty one instead of an error. The
// contents are merged into the destination: files of the same name are overwritten, others there
// stay.
void FileTools::CopyFolder(const std::string& strFromPath, const std::string& strToPath) {
  HOOK(&FileTools::CopyFolder, strFromPath, strToPath);
  fs::create_directories(strFromPath);
  fs::create_directories(strToPath);
  fs::copy(strFromPath, strToPath, fs::copy_options::recursive | fs::copy_options::overwrite_existing);
}

// The test matters because remove_all would also delete a plain file at this path.
void FileTools::DeleteFolder(const std::string& strfrompath) {
  HOOK(&FileTools::DeleteFolder, strfrompath);
  if (fs::is_directory(strfrompath)) fs::remove_all(strfrompath);
}

void FileTools::MemCpy(Bytes& des, const Bytes& sou, int desStart) {
  MemCpy(des, desStart, sou, 0, int(sou.size()));
}

void FileTools::MemCpy(Bytes& des, const Bytes& sou, int desStart, int length) {
  MemCpy(des, desStart, sou, 0, length);
}

void FileTools::MemCpy(Bytes& des, int desStart, const Bytes& sou, int souStart, int length) {
  if (!Fits(des, desStart, length) || !Fits(sou, souStart, length)) throw std::out_of_range("the bytes do not fit");
  // memmove allows both ranges to lie in the same vector and overlap. An empty vector may have a
  // null data pointer, which must not reach it, hence the test of the length.
  if (length > 0) std::memmove(des.data() + desStart, sou.data() + souStart, size_t(length));
}

// Beware of the order: the same five values as above, but with both vectors first. The ranges are
// tested here so that the throwing form is called only when it will succeed.
void FileTools::MemCpy(Bytes& des, const Bytes& sou, int desStart, int souStart, int length) {
  if (Fits(des, desStart, length) && Fits(sou, souStart, length)) MemCpy(des, desStart, sou, souStart, length);
}

void StreamTools::WriteFileByLine(const std::string& file_path, const std::string& file_name,
                                  const std::string& str_info) {
  HOOK(&StreamTools::WriteFileByLine, file_path, file_name, str_info);
  WriteFileStreamByLine(file_path, file_name, str_info + "\n");
}

void StreamTools::WriteFileInfoByLine(const std::string& file_path, const std::string& file_name,
                                      const std::string& str_info) {
  HOOK(&StreamTools::WriteFileInfoByLine, file_path, file_name, str_info);
  WriteFileByLine(file_path, file_name, str_info);
}

void StreamTools::WriteFileStreamByLine(const std::string& file_path, const std::string& file_name,
                                        const std::string& str_info) {
  HOOK(&StreamTools::WriteFileStreamByLine, file_path, file_name, str_info);
  const fs::path file = InFolder(file_path, file_name);
  // This must be asked before the append, after which the file exists in either case.
  const bool isNew = !fs::exists(file);
  if (!Files::Append(file, str_info)) throw std::runtime_error("cannot write " + file.string());
  if (isNew) Log::Info("Create file success!");
}

std::optional<std::vector<std::string>> StreamTools::ReadFileList(const std::string& file_path,
                                                                  const std::string& file_name) {
  HOOK(&StreamTools::ReadFileList, file_path, file_name);
  const std::optional<std::string> text = Files::ReadText(InFolder(file_path, file_name));
  if (!text) {
    Log::Warning("Not find file!");
    return std::nullopt;
  }
  return SplitLines(*text);
}

}  // namespace game
